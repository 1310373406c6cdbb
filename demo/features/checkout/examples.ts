/*
 * Lists the checkout, payment and address pages as examples, each with a route, the shopper who
 * opens it, its input and a text it must show. Input that depends on seeded data is given as a
 * function of the shop, so ids are looked up and not written down. The submit page takes single
 * goods from storage and cart lines from the query.
 */
import { MINUTE, now } from '#demo/core/clock'
import type { Demo } from '#demo/index'
import { defineExamples } from '#demo/scenario'

const SUBMIT = '/pages_cart/submit_order/submit_order'

/**
 * Works in two steps: the seed name is fixed in the list, and the returned function reads that
 * shop's goods later. It buys one piece of the first variant.
 */
const buying = (name: keyof Demo['seeds']['goods']) => (shop: Demo) => {
  const { id, sku, variants } = shop.seeds.goods[name]
  return { buyGoodsInfo: { goods_id: id, goods_sku: sku, spec_sku: variants[0].key, buy_num: 1 } }
}
const selectedLines = ({ carts, people }: Demo) => carts.lines(people.lin).filter(line => line.selected && line.variant.stock).map(line => line.id).join()

export default defineExamples({
  'submit-goods': { route: SUBMIT, as: 'lin', storage: buying('redWine'), shows: '赤霞珠' },
  'submit-cross-border': { route: SUBMIT, as: 'lin', storage: buying('cream'), shows: '保湿面霜' },
  'submit-without-address': { route: SUBMIT, as: 'xin', storage: buying('tea'), shows: '请添加收货地址' },
  'submit-cart': { route: SUBMIT, as: 'lin', query: shop => ({ cartId: selectedLines(shop) }), shows: '樱花水光面膜' },
  'pick-up-stores': { route: '/pages_cart/selectStore/selectStore', as: 'lin', shows: '上海静安店' },
  'privacy-agreement': { route: '/pages_cart/submit_order/privacy', shows: '隐私' },
  'buyer-agreement': { route: '/pages_cart/submit_order/user', shows: '用户' },

  'payment': { route: '/pages_user/payment/payment', as: 'lin', query: shop => ({ order_id: shop.seeds.orders.unpaid.id, address_type: 0 }), shows: '云闪付' },
  'pay-result': {
    route: '/pages_user/pay_result/success',
    as: 'lin',
    // The result page is given both the id and the number of the same order.
    query: ({ seeds: { orders: { toShip } } }) => ({ order_id: toShip.id, order_no: toShip.no }),
    shows: '支付方式:微信支付',
  },
  'gift-card-payment': { route: '/pages_user/payment/paymentCard', as: 'lin', query: () => ({ id: 1, money: '268.00', status: 0, expire_time: now() + 30 * MINUTE }), shows: '268' },

  'addresses': { route: '/pages_user/address/address_list', as: 'lin', query: { addressManagename: 1 }, shows: '世纪大道100号18楼' },
  'no-addresses': { route: '/pages_user/address/address_list', as: 'xin', query: { addressManagename: 1 }, shows: '您还没有收货地址' },
  'new-address': { route: '/pages_user/address/address_add', as: 'lin', shows: '识别' },
  'edit-address': { route: '/pages_user/address/address_update', as: 'lin', query: ({ addresses, people }) => ({ id: addresses.of(people.lin)[1].id }), shows: '西湖区' },
  'real-names': { route: '/pages_user/realCert/realCert', as: 'lin', shows: '林建国' },
  'new-real-name': { route: '/pages_user/realCert/newRealCert', as: 'lin', shows: '身份证' },
})
