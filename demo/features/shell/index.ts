/*
 * Answers the requests for shop-wide settings and for the member's summary, and takes the app's
 * image uploads. The settings are fixed replies, while the summary is counted afresh from the
 * visitor's coupons, envelopes, favourites, history and messages on each request.
 */
import { createCpsTourist, createTourist, footerSetting, serviceInfo, shopInfo, themeColor, userCenter } from '@/shell/shop-api'
import { yuan } from '@/common/utils/money'
import { defineFeature } from '#demo/core/features'
import { picture, qrCode } from '#demo/media/pictures'

/** What the app loads each time it comes to the foreground, for guests too. */
export default defineFeature(({ on, onUpload, files, coupons, envelopes, subsidies, favourites, history, userCentre }) => {
  on(serviceInfo, () => ({
    ts_support: '岚桥商城 · 正品保障',
    ts_image_type: 1,
    ts_support_type: 1,
    ts_image: '',
    qq: '800820820',
    service_phone: '400-820-8200',
    wx_qr_code: qrCode('岚桥售后客服'),
  }))
  // A guest gets an empty object instead of a refusal, since this request is also made without
  // signing in. Money is kept in cents and converted here, while points go out as they are.
  // Messages with status 1 are left out of the count.
  on(userCenter, (_, { visitor }) => visitor
    ? userCentre.record(visitor, {
        baseInfo: { user_money: yuan(visitor.money), user_integral: visitor.points, group_envelope: yuan(subsidies.left(visitor)), total_group_envelope: yuan(subsidies.total(visitor)), edit_time: visitor.keeper.editedAt, edit_avatar_times: visitor.keeper.edits },
        coupon: coupons.left(visitor).length,
        envelope: envelopes.left(visitor).length,
        favarate: favourites(visitor).size,
        history: history(visitor).size,
        message: visitor.messages.filter(message => message.status !== 1).length,
        points_mall: 1,
        card: 1,
        distributor_name: '推广员',
        component_distributor_name: visitor.is_distributor ? '金牌推广员' : '岚桥会员',
      })
    : {})
  on(shopInfo, () => ({ shop_name: '岚桥商城', shop_logo: picture('shopping-bags', { hue: 350, w: 200, h: 200 }) }))
  on(footerSetting, () => ({ footer_setting: {}, footer_navigation: [] }))
  on(themeColor, () => ({ theme_color: 1 }))
  // The four paths differ just in name, so one handler stores the files for them.
  for (const path of ['api/tool/uploadImg', 'api/v2/userUploadLogo', 'api/SaleUploadImg', 'api/uploadMediaField']) onUpload(path, files.save)
  on(createTourist, () => null)
  on(createCpsTourist, () => null)
})
