/*
 * Answers the account endpoints: codes by phone, registration and sign-in, phone and password
 * changes, help, messages and the shop keeper's profile. Accounts, codes and tokens are reached
 * through `shoppers`; the handlers check their input, refuse with a message, and then let
 * `shoppers` make the change or write to the shopper directly. Applications for a keeper profile
 * are judged lazily, when one of the two keeper endpoints is next called, not by a timer.
 */
import * as api from '@/account/api'
import { isMobile } from '@/common/utils/phone-number'
import { checkToken, shopperInfo } from '@/common/api/session'
import { OrderStatus } from '@/orders/api'
import { MINUTE, now } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import { defineFeature } from '#demo/core/features'
import type { Shopper } from '#demo/core/shoppers'
import { help } from './help'

/**
 * Works in a single pass, so the `&` of an inserted entity is not escaped again: a lone `<`
 * becomes `&lt;`, not `&amp;lt;`.
 */
const escape = (html: string) => html.replace(/[&<>"]/g, c => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' })[c]!)
/**
 * An order in one of these states blocks cancelling the account.
 */
const OPEN: OrderStatus[] = [OrderStatus.unpaid, OrderStatus.toShip, OrderStatus.customs, OrderStatus.shipped]

export default defineFeature(({ on, shoppers, orders, events }) => {
  const known = (phone: string) => shoppers.byPhone(phone) ?? refuse('该手机号尚未注册')

  function register(user_phone: string, password: string, inviter?: Shopper) {
    const shopper = shoppers.add({ user_phone, password })
    shoppers.notify(shopper, '欢迎加入', '<p>感谢您的注册，祝您购物愉快。</p>')
    events.emit('registered', shopper, inviter)
    return shopper
  }

  function send(phone: string) {
    shoppers.sendCode(phone)
    return withMessage('验证码已发送', null)
  }

  on(api.registerSendCode, ({ user_phone, state }) => {
    if (!isMobile(user_phone)) refuse('请输入正确的手机号码')
    // Registering needs a number without an account, resetting one with an account; other states
    // need just a valid mobile number.
    if (Number(state) === api.CodeFor.register && shoppers.byPhone(user_phone)) refuse('该手机号已注册，请直接登录')
    if (Number(state) === api.CodeFor.reset) known(user_phone)
    return send(user_phone)
  })

  on(api.userLogin, ({ user_phone, user_password }) => {
    const shopper = shoppers.byPhone(user_phone)
    // An account created through Apple binding has an empty password, so an empty entry must not
    // match it.
    if (!shopper?.password || shopper.password !== user_password) refuse('手机号或密码错误')
    return shoppers.signIn(shopper)
  })
  on(api.userPhoneLogin, ({ user_phone, code }) => {
    const shopper = known(user_phone)
    shoppers.useCode(user_phone, code)
    return shoppers.signIn(shopper)
  })

  on(api.userRegister, ({ user_phone, password, password_confirm, code, user_pid }) => {
    if (!isMobile(user_phone)) refuse('请输入正确的手机号码')
    if (shoppers.byPhone(user_phone)) refuse('该手机号已注册，请直接登录')
    if (password !== password_confirm) refuse('密码和确认密码不一致')
    // Comes after the other checks, so a form refused by them never reaches the code.
    shoppers.useCode(user_phone, code)
    register(user_phone, password, shoppers.byId(user_pid))
    return null
  })
  on(api.userResetPassword, ({ user_phone, password, password_confirm, code }) => {
    const shopper = known(user_phone)
    if (password !== password_confirm) refuse('密码和确认密码不一致')
    shoppers.useCode(user_phone, code)
    shoppers.changePassword(shopper, password)
    return null
  })

  on(api.appleLogin, ({ ios_openid }) => {
    // Without the `ios_openid` test, a missing id would equal the missing `apple_openid` of other
    // shoppers and sign in one of them.
    const shopper = shoppers.all.find(one => ios_openid && one.apple_openid === ios_openid)
    return shopper ? shoppers.signIn(shopper) : refuse('请先绑定手机号', api.NO_PHONE_BOUND)
  })
  on(api.appleBindPhone, ({ ios_openid, phone, sms_code }) => {
    if (!isMobile(phone)) refuse('请输入正确的手机号码')
    shoppers.useCode(phone, sms_code)
    const shopper = shoppers.byPhone(phone) ?? register(phone, '')
    shopper.apple_openid = ios_openid
    return withMessage('绑定成功', null)
  })

  on(api.gjPhoneSendCode, ({ user_phone }, { shopper }) => {
    if (!/^\+?\d{5,16}$/.test(user_phone)) refuse('请输入正确的手机号码')
    // A free number falls back to the shopper and passes, as does their own; only another
    // account's number differs.
    if ((shoppers.byPhone(user_phone) ?? shopper) !== shopper) refuse('该手机号已被其他账号绑定')
    return send(user_phone)
  })
  on(api.userPhoneBind, ({ user_phone, code }, { shopper }) => {
    shoppers.useCode(user_phone, code)
    shopper.user_phone = user_phone
    return withMessage('绑定成功', null)
  })

  on(checkToken, ({ token }) => shoppers.byToken(token) ? null : refuse('登录已失效', 401))
  on(shopperInfo, (_, { shopper }) => ({ id: shopper.id, shop_id: shopper.shop_id, pay_password: shopper.payPassword ? 1 : 0 }))
  on(api.getUserinfo, (_, { shopper }) => ({ user_phone: shopper.user_phone }))
  on(api.getVerifyCode, ({ phone }, { shopper }) => {
    if (phone && !isMobile(phone)) refuse('请输入正确的手机号码')
    return send(phone || shopper.user_phone || refuse('请先绑定手机号'))
  })
  on(api.editPayPassword, ({ code, pay_password }, { shopper }) => {
    if (!/^\d{6}$/.test(pay_password)) refuse('密码必须为6位纯数字')
    shoppers.useCode(shopper.user_phone, code)
    shopper.payPassword = pay_password
    return withMessage('支付密码设置成功', null)
  })
  on(api.cancelAccount, (_, { shopper }) => {
    if (orders.of(shopper).some(({ status }) => OPEN.includes(status))) refuse('您还有未完成的订单，暂时无法注销')
    shoppers.remove(shopper)
    return withMessage('账号已注销', null)
  })

  on(api.helpCategories, () => help.map(([cate_help_title], i) => ({ id: i + 1, cate_help_title })))
  // Category 2 is `help[1]`, and its documents get the ids 200, 201 and so on. An unknown category
  // gives an empty list.
  on(api.helpDocuments, ({ id }) => (help[Number(id) - 1]?.[1] ?? []).map(([document_title, html], i) => ({
    id: Number(id) * 100 + i,
    document_title,
    document_content: escape(html),
  })))
  on(api.readHelpDocument, () => null)
  on(api.sendFeedback, ({ content }) => content ? null : refuse('请填写问题与建议'))

  on(api.messageList, (paging, { shopper }) => paginate(shopper.messages, paging, 'limit'))
  on(api.readMessage, (which, { shopper }) => {
    for (const message of shopper.messages) {
      // Type 2 marks every message as read, other types just the one with that id.
      if (which.type === 2 || message.id === which.id) message.status = 1
    }
    return null
  })

  /** An application is reviewed after a minute, and rejected if its phone is not a mobile number. */
  function review({ keeper }: Shopper) {
    const sent = keeper.application
    // Undefined without an application, 0 while the minute is still running.
    if (!sent || now() < sent.sentAt + MINUTE) return sent && 0
    if (!isMobile(sent.form.company_phone)) return 2
    // Setting `editedAt` to `sentAt` makes this block run once per application, so later calls do
    // not count the same edit twice. Keeping the name and changing only the logo costs no edit.
    if (keeper.editedAt < sent.sentAt) {
      if (keeper.name !== sent.form.user_shop_name) keeper.edits++
      Object.assign(keeper, { name: sent.form.user_shop_name, logo: sent.form.user_shop_logo, editedAt: sent.sentAt })
    }
    return 1
  }
  on(api.userKeeperDetail, (_, { shopper }) => {
    // Must precede reading `keeper`, since an approval writes the new name and logo into it.
    const status = review(shopper)
    const { name, logo, application } = shopper.keeper
    return { user_shop_name: name, user_shop_logo: logo, GetUserKeeper: application ? { status: status!, content_arr: application.form } : null }
  })
  on(api.userKeeperEdit, (form, { shopper }) => {
    // Also applies an approved application before it is replaced below, so its name change counts
    // towards the three.
    if (review(shopper) === 0) refuse('信息审核中，请勿重复提交')
    if (shopper.keeper.edits >= 3 && form.user_shop_name !== shopper.keeper.name) refuse('商城名称一年之内仅能修改三次')
    shopper.keeper.application = { form, sentAt: now() }
    return withMessage('提交成功，请等待审核', null)
  })
})
