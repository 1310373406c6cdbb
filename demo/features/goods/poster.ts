/*
 * Supplies the data for share posters and the page codes printed on them. A poster request carries
 * a scene, whose `g` value selects one of the designs below; the code is drawn from the same page
 * and scene.
 */
import type { CustomPoster, GoodsPosterInfo } from '@/common/poster/api'
import { goodsPoster, shareCode } from '@/common/poster/api'
import { readScene } from '@/shell/scene'
import type { Sent } from '@/shell/schema'
import type { Shop } from '#demo/core/shop'
import { pageCode, picture } from '#demo/media/pictures'

type Design = Pick<Sent<typeof GoodsPosterInfo>, 'header_title' | 'subheading' | 'poster_template_id' | 'custom_poster'>

/**
 * Wraps a custom layout as a design. The blank titles and template 1 fill the fields the type
 * demands; it is the presence of `custom_poster` that makes the endpoint report a custom poster.
 */
const own = (custom_poster: Sent<typeof CustomPoster>): Design => ({ header_title: '', subheading: '', poster_template_id: 1, custom_poster })

/** The goods' id picks the design, so that all can be seen: the nine built-in layouts and two custom ones. */
const designs: Design[] = [
  { poster_template_id: 1, header_title: '限时好价 手慢无', subheading: '全球好物 直达' },
  { poster_template_id: 2, header_title: '会员日 精选好物', subheading: '扫码享会员价' },
  { poster_template_id: 3, header_title: '臻选海外 专柜同款', subheading: '正品保障 放心购' },
  { poster_template_id: 4, header_title: '好物分享', subheading: '长按识别 立即选购' },
  { poster_template_id: 5, header_title: '今日心动清单', subheading: '闺蜜都在买的好物' },
  { poster_template_id: 6, header_title: '好礼迎新 红火开抢', subheading: '年货节 全场包邮' },
  { poster_template_id: 7, header_title: '就买这一件', subheading: '店长亲测 值得买' },
  { poster_template_id: 8, header_title: '把温柔送给她', subheading: '精选礼物 心意到家' },
  { poster_template_id: 9, header_title: '全球直采 一键到家', subheading: '海关监管 正品溯源' },
  own({ poster_style: 0, bg_type: 1, bg: picture('cherry-blossom', { hue: 340, w: 600, h: 930, scale: 0.2 }), show_contents: '0,1,2,3,4,5,6,7', contents_color: '#8A4B5C,#E0284A,#B08A93,#3A2A2E,#8A4B5C', qrcode_position: 1 }),
  own({ poster_style: 1, bg_type: 2, bg: '', show_contents: '0,1,2,3,4,5,6,7', contents_color: '#5B616B,#FF4D4F,#A3A8B1,#22252B,#8D939E', qrcode_position: 2 }),
]

export function posterEndpoints({ on }: Shop) {
  on(shareCode, (target, { baseUrl }) => pageCode(target, baseUrl))
  on(goodsPoster, ({ page, scene }, { baseUrl }) => {
    // The remainder keeps the index within the eleven designs: 25 gives 3, the fourth entry, while
    // 9 and 10 give the custom ones. A scene without `g` gets the first. Adding or moving a design
    // changes which products show which.
    const design = designs[Number(readScene(scene)?.values.g ?? 0) % designs.length]
    return {
      img: pageCode({ page, scene }, baseUrl),
      shop_name: '岚桥商城',
      is_use_custom_poster: design.custom_poster ? 1 : 0,
      ...design,
    }
  })
}
