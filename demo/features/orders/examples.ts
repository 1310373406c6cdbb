import type { Demo } from '#demo/index'
import { defineExamples } from '#demo/scenario'
import orders from './index'

const LIST = '/pages_user/order_list/order_list'
const DETAIL = '/pages_user/order_detail/order_detail'

const buyer = (shop: Demo) => shop.use(orders).buyer
const ofLin = (name: keyof Demo['seeds']['orders'], shows: string) =>
  ({ route: DETAIL, as: 'lin', query: (shop: Demo) => ({ order_id: shop.seeds.orders[name].id }), shows }) as const

export default defineExamples({
  'list': { route: LIST, as: 'lin', shows: '修改地址' },
  'list-empty': { route: LIST, as: 'xin', shows: '暂无数据' },
  'list-signed-out': { route: LIST, shows: '登录后查看订单' },
  'list-refunds': { route: LIST, as: buyer, query: { status: 10 }, shows: '待受理' },
  'package-list': { route: '/pages_microPage/buyItNow/buyItNowOrderList', as: buyer, shows: '待发货' },

  'detail': ofLin('shipped', '顺丰速运'),
  'detail-unpaid': ofLin('unpaid', '立即付款'),
  'detail-pick-up': ofLin('pickUp', '未核销'),
  'detail-cancelled': ofLin('cancelled', '已取消'),
  'detail-after-sales': { route: DETAIL, as: buyer, query: shop => ({ order_id: shop.use(orders).workOrders.toReturn.order.id }), shows: '等待买家退货' },
  'package-detail': { route: '/pages_microPage/buyItNow/buyItNowOrderDetail', as: buyer, query: shop => ({ order_id: shop.use(orders).orders.package.id }), shows: '申请售后' },
})
