/*
 * Lists the demo scenes for the account pages, from signing in to feedback. demo/examples.ts finds
 * the default export by its path and files each entry as "account/name", so renaming a key changes
 * the id used to open it. The test in demo/examples.test.ts compares the `route` values with the
 * route table, so dropping the last example of a page fails there.
 */
import { defineExamples } from '#demo/scenario'

/**
 * One route may appear more than once to show different data: `messages` and `no-messages` open
 * the same page as two shoppers. In `bind-apple` the query's `ios_openid` and the stored `appleId`
 * hold the same value.
 */
export default defineExamples({
  'sign-in': { route: '/pages_user/login_phone/login_phone', query: { toIndex: 1 }, shows: '免费注册' },
  'sign-in-by-code': { route: '/pages_user/verification_login/verification_login', shows: '获取验证码' },
  'register': { route: '/pages_user/register/register', shows: '获取验证码' },
  'reset-password': { route: '/pages_user/pwd_reset/pwd_reset', shows: '获取验证码' },
  'bind-apple': { route: '/pages_user/login_phone/bindPhone', query: { ios_openid: 'apple-1' }, storage: { appleId: 'apple-1' }, shows: '请输入要绑定的账号' },
  'service-agreement': { route: '/pages_user/login_phone/service', shows: '协议' },
  'privacy-policy': { route: '/pages_user/login_phone/privacy', shows: '隐私' },
  'platform-agreement': { route: '/pages_user/login_phone/plantform', shows: '协议' },

  'settings': { route: '/pages_user/edit_msg/edit_msg', as: 'lin', shows: '138****8000' },
  'avatar': { route: '/pages_user/setAvatar/setAvatar', query: { isnotLogin: 1 }, as: 'lin', shows: '昵称' },
  'bind-phone': { route: '/pages_cart/bindUserPhone/bindUserPhone', as: 'lin', shows: '验证码' },
  'pay-password': { route: '/pages_user/edit_msg/props/edit_passWord', as: 'lin', shows: '验证码' },
  'shop-keeper': { route: '/pages_user/shopSet/shopSet', as: 'lin', shows: '商城名称' },
  'cancel-account': { route: '/pages_user/accountCancel/accountCancel', as: 'lin', shows: '注销' },
  'cancel-notice': { route: '/pages_user/accountCancel/notice', shows: '注销' },

  'messages': { route: '/pages_user/notice_message/notice_message', as: 'lin', shows: '周五海外直邮专场' },
  'no-messages': { route: '/pages_user/notice_message/notice_message', as: 'xin', shows: '暂无' },
  'help': { route: '/pages_user/aboutMe/aboutMe', shows: '购物指南' },
  'help-document': { route: '/pages_user/aboutMe/aboutDetail', query: { id: 2, title: '配送说明' }, shows: '多久能收到商品' },
  'customer-service': { route: '/pages_user/service/service', shows: '客服' },
  'feedback': { route: '/pages_user/advice_feedback/advice_feedback', as: 'lin', shows: '提交' },
})
