/*
 * Fills a shopper's inbox with fixed messages whose times are counted back from now, so they keep
 * the same age whenever the shop is created. The table is written newest first, but is sent oldest
 * first.
 */
import { HOUR, now } from '../core/clock'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'
import { picture } from '../media/pictures'

/**
 * One colour for each topic, passed on as the message's `sign`.
 */
const [news, order, money] = ['#FF4D4F', '#2691FF', '#FF8E00']

/** Newest first. */
const messages: [hoursAgo: number, title: string, content: string, sign: string][] = [
  [2, '您的订单已发货', '<p>您购买的 <b>法国进口玫瑰身体乳</b> 已由保税仓发出，承运商顺丰速运。跨境商品清关一般需要 1 至 3 个工作日，请保持手机畅通，快递员会在派送前与您联系。</p>', order],
  [20, '周五海外直邮专场', `<p>本周五 10:00，海外直邮专场开启，全场包邮包税。</p><p><img src="${picture('airplane-departure', { hue: 205, w: 900, h: 420 })}" alt="海外直邮专场"></p><p>提前加入购物车，开场即可下单。</p>`, news],
  [46, '优惠券即将到期', '<p>您有一张 <span style="color:#ff2d3b">满 299 减 40</span> 的优惠券将于三天后到期，可在“我的优惠券”中查看。</p>', money],
  [75, '退款已到账', '<p>您的退款 ¥128.00 已原路退回，请在支付账户中查收。如超过 3 个工作日仍未到账，请联系客服。</p>', money],
  [100, '您的订单已签收', '<p>您的包裹已签收。满意的话，写几句评价给其他买家参考吧。</p>', order],
  [150, '积分到账提醒', '<p>签收奖励 86 积分已到账，可在积分商城兑换好礼。</p>', money],
  [240, '实名信息提醒', '<p>购买跨境商品需要订购人的实名信息，且须与支付人一致。提前填写，下单更快。</p>', news],
  [300, '会员日预告', '<p>每月 8 日会员日，指定商品享会员价。</p>', news],
  [420, '您的订单已发货', '<p>您购买的 <b>新西兰蜂蜜 500g</b> 已由国内仓发出，预计两天内送达。</p>', order],
  [610, '商品降价提醒', '<p>您收藏的商品正在降价，数量有限。</p>', news],
  [900, '账户安全提醒', '<p>您的账号在新设备上登录。如非本人操作，请尽快修改密码。</p>', order],
  [1200, '欢迎加入', '<p>感谢您的注册，新人礼已放入您的账户。</p>', news],
]

export function seedMessages({ shoppers }: Shop, reader: Shopper) {
  // The entries are numbered before they are reversed, so `i` is still the place in the table: 0
  // to 3, the four newest, stay unread, and the older ones are read. The spread makes a copy,
  // which leaves the table in its order for the next shop.
  for (const [i, [hours, title, content, sign]] of [...messages.entries()].reverse())
    shoppers.notify(reader, title, content, { sign, at: now() - hours * HOUR, read: i > 3 })
}
