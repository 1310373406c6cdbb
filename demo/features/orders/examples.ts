/*
 * Names the scenarios for the order, logistics, review, pick-up and after-sales pages. Some use
 * orders from the shop's common seeds, which belong to `lin`; others use what the order feature
 * seeds itself, reached through `shop.use(orders)`. Ids, shoppers and stored rows are given as
 * functions of the shop, since they exist only after it has been set up.
 */
import { AfterSalesKind } from '@/orders/after-sales/api'
import { OrderStatus } from '@/orders/api'
import type { Demo } from '#demo/index'
import { lineRecord } from '#demo/records/order'
import type { Example } from '#demo/scenario'
import { defineExamples } from '#demo/scenario'
import { goodsRow } from './after-sales'
import orders from './index'

const LIST = '/pages_user/order_list/order_list'
const DETAIL = '/pages_user/order_detail/order_detail'

/**
 * Taken from what the feature's setup returns, so renaming a seeded order or work order there
 * shows up as a type error in the helpers below.
 */
type Seeded = ReturnType<typeof orders.setup>

/**
 * A function, so that it can serve directly as the `as` of an example and is resolved for each
 * shop.
 */
const buyer = (shop: Demo) => shop.use(orders).buyer
/**
 * Covers the common seeds only; orders seeded by this feature need `buyer` and `shop.use(orders)`
 * instead. `as const` keeps the route and `lin` as literal types, which would otherwise widen to
 * plain strings.
 */
const ofLin = (name: keyof Demo['seeds']['orders'], shows: string) =>
  ({ route: DETAIL, as: 'lin', query: (shop: Demo) => ({ order_id: shop.seeds.orders[name].id }), shows }) as const

/**
 * Signs in as the buyer because the after-sales endpoints find a work order only for the shopper
 * whose order it is.
 */
const ofWorkOrder = (route: Example['route'], name: keyof Seeded['workOrders'], shows: string): Example =>
  ({ route, as: buyer, query: shop => ({ id: shop.use(orders).workOrders[name].id }), shows })

/**
 * Opens the request form directly, without the page that normally leads to it, so what that page
 * would pass on has to be supplied here.
 */
function form(name: keyof Seeded['orders'], repair_order: AfterSalesKind, shows: string): Example {
  // Built by the same `goodsRow` that the endpoint uses, so the form gets the same shape. The
  // status is set to received whatever the order's own is.
  const row = (shop: Demo) => goodsRow(shop.use(orders).orders[name].lines[0], OrderStatus.received)
  return {
    route: '/pages_afterSales/afterSalesSubmit/afterSalesSubmit',
    as: buyer,
    // The row goes into storage, while the query repeats its shop and product ids; taking both
    // from `row` keeps them in agreement.
    storage: shop => ({ order_info: row(shop) }),
    query: shop => ({ order_id: shop.use(orders).orders[name].id, repair_order, shop_info_id: row(shop).getGoods.shop_info_id, goods_id: row(shop).goods_id }),
    shows,
  }
}

/**
 * An entry without `as` is opened signed out, as `list-signed-out` and `share` are. `shows` is
 * text expected on the page, so a change to the seeds or wording may need a change here.
 */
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

  'logistics': { route: '/pages_user/logistics/logistics', as: buyer, query: shop => ({ id: shop.use(orders).orders.travelling.id }), shows: '正在为您派送' },
  'logistics-none': { route: '/pages_user/logistics/logistics', as: 'lin', query: shop => ({ id: shop.seeds.orders.toShip.id }), shows: '暂无物流信息' },
  'review': {
    route: '/pages_user/Comment/comment',
    as: 'lin',
    // The line's fields are spread first, so the `order_id` set after them is the one that counts.
    query: ({ seeds: { orders: { toReview } } }) => ({ ...lineRecord(toReview.lines[0]), order_id: toReview.id }),
    shows: '护手霜',
  },
  'share': { route: '/pages_user/order_share/order_share', query: shop => ({ order_no: shop.use(orders).orders.package.no }), shows: '唐小棠' },
  'pick-up-code': { route: '/pages_user/write_off_code/write_off_code', as: 'lin', query: shop => ({ order_id: shop.seeds.orders.pickUp.id }), shows: '请向收银员出示' },
  'write-off': { route: '/pages_user/write_off/write_off', as: shop => shop.use(orders).clerk, shows: '点击扫码' },

  'after-sales-kinds': {
    route: '/pages_afterSales/afterSalesType/afterSalesType',
    as: buyer,
    // `goods_type` is written out by hand and has to be kept in step with the trade of the seeded
    // `domestic` order.
    query: shop => ({ order_id: shop.use(orders).orders.domestic.id, current: 0, goods_type: '完税进口' }),
    shows: '我要退货退款',
  },
  'after-sales-tips': { route: '/pages_afterSales/afterSalesType/tips', shows: '跨境商品' },
  'after-sales-return': form('domestic', AfterSalesKind.returnAndRefund, '退货退款'),
  'after-sales-compensation': form('milkPowder', AfterSalesKind.compensation, '轻微破损'),
  'work-orders': { route: '/pages_afterSales/afterSalesList/afterSalesList', as: buyer, shows: '等待买家退货' },
  'work-orders-empty': { route: '/pages_afterSales/afterSalesList/afterSalesList', as: 'xin', shows: '暂无售后记录' },
  'work-order': ofWorkOrder('/pages_afterSales/afterSalesDetails/afterSalesDetails', 'toReturn', '提交运单信息'),
  'work-order-refused': ofWorkOrder('/pages_afterSales/afterSalesDetails/afterSalesDetails', 'refused', '重新申请'),
  'work-order-log': ofWorkOrder('/pages_afterSales/afterSalesLog/afterSalesLog', 'toRefund', '仓库已收到退货'),
  'work-order-photos': ofWorkOrder('/pages_afterSales/afterSalesPictureInfo/afterSalesPictureInfo', 'compensated', '气泡柱照片'),
  'return-waybill': ofWorkOrder('/pages_afterSales/afterSalesCourier/afterSalesCourier', 'toReturn', '快递面单'),
})
