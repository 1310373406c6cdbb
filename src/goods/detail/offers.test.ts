/*
 * Checks which activity a goods is taken to show, which buttons follow from it and which groups
 * can be joined. Real records from the demo shop are fetched once and shared by all tests. Small
 * helpers copy them with a few fields changed, so no test alters another's data.
 */
import { describe, expect, it } from 'vitest'
import { createDemo } from '#demo/index'
import { apiClient } from '#demo/api-client'
import type { GoodsDetail } from '../api'
import { goodsDetail } from '../api'
import { groupsOf } from './groups'
import type { Kind } from './offers'
import { buttonsOf, kindOf } from './offers'

const shop = createDemo()
const record = (id: number) => apiClient(shop).get(goodsDetail, { id })
/**
 * The names on the left follow the order of the seeds on the right; a new goods has to be added at
 * the same place in both.
 */
const [plain, group, rebate, bargain, sale] = await Promise.all([shop.seeds.goods.tea, shop.seeds.goods.groupBuy, shop.seeds.goods.groupRebate, shop.seeds.goods.bargain, shop.seeds.goods.flashSale].map(goods => record(goods.id)))

/**
 * In seconds, because `kindOf` multiplies `start_time` by 1000 before comparing it with the clock.
 */
const now = () => Math.floor(Date.now() / 1000)
const inFlash = (fields: Partial<NonNullable<NonNullable<GoodsDetail['promotional_data']>['flash_sale']>>) => ({
  ...sale,
  promotional_data: { ...sale.promotional_data!, flash_sale: { ...sale.promotional_data!.flash_sale!, ...fields } },
})

// The unknown activity is called "toString" because every object inherits a member of that name: a
// plain lookup in `offers` would find it, an own-key check doesn't. The two coming sales start in
// 60 seconds and differ only in `preheat_setting`, where 0 shows them early. The last row has both
// activities, and the bargain wins.
it.each<[string, GoodsDetail, boolean, Kind]>([
  ['no activity', plain, false, 'default'],
  ['an activity that the app doesn\'t know', { ...plain, promotional_data: { ...sale.promotional_data!, promotional_goods_title: 'toString' as never } }, false, 'default'],
  ['a sale that runs', sale, false, 'flash_sale'],
  ['a sale to come that announces itself', inFlash({ start_time: now() + 60, preheat_setting: 0 }), false, 'flash_sale'],
  ['a sale to come that doesn\'t', inFlash({ start_time: now() + 60, preheat_setting: 1 }), false, 'default'],
  ['a new-user price, opened from anywhere', { ...plain, promotional_data: { ...sale.promotional_data!, promotional_goods_title: 'new_user_only' } }, false, 'default'],
  ['a new-user price, opened from its own zone', { ...plain, promotional_data: { ...sale.promotional_data!, promotional_goods_title: 'new_user_only' } }, true, 'new_user_only'],
  ['a bargain in a sale', { ...sale, haggle_goods: bargain.haggle_goods }, false, 'haggle'],
])('recognises the kind of %s', (_, goods, isNewUser, kind) => {
  expect(kindOf(goods, isNewUser)).toBe(kind)
})

describe('the buy buttons', () => {
  const me = 7
  // Reduces each button to the small print above, text, action and disabled state. Absent or false
  // parts drop out, so a plain button becomes two items and a disabled one ends in `true`.
  // `price`, `below` and `tone` aren't compared.
  const say = (kind: Kind, goods: GoodsDetail, invitedTo?: string) => buttonsOf(kind, { goods, userId: me, invitedTo }).map(({ text, above, action, disabled }) => [above, text, action, disabled].filter(Boolean))
  // One group with id 5 and three places, taken by the user ids in `record`. By default the
  // shopper is new and not yet grouping.
  const pair = (fields: Partial<GoodsDetail['join_group']['qualifications']>, record: number[] = []): GoodsDetail => ({
    ...group,
    join_group: {
      qualifications: { grouping: 0, limit: 0, user_attribute: 'new', ...fields },
      userInfo: { count: 1, group_record: [{ group_activity_id: 5, group_num: 3, record: record.map(user_id => ({ user_id, img: '', avatar: '' })) }] },
    },
  })
  // Gives the shopper an entry in rebate group 9; an `order_id` of 0 stands for no order.
  const withMine = (order_id: number): GoodsDetail => ({ ...rebate, promotional_data: { ...rebate.promotional_data!, group_purchase_rebate: { ...rebate.promotional_data!.group_purchase_rebate!, group_info: [{ user_id: me, group_id: 9, order_id }] } } })
  const withBargain = (fields: Partial<GoodsDetail['haggle_goods']>) => ({ ...bargain, haggle_goods: { ...bargain.haggle_goods, ...fields } })

  it('offer the cart only where it is allowed', () => {
    expect(say('default', plain)).toEqual([['加入购物车', { buy: {} }], ['立即购买', { buy: {} }]])
    expect(say('default', { ...plain, trade_type_name: '保税直供' })).toEqual([['立即购买', { buy: {} }]])
    // These kinds set `cart: false` in `offers`, so an ordinary goods loses its cart button too.
    for (const kind of ['equity_card_goods', 'watermark', 'two_plus_one_link'] as const) expect(say(kind, plain)).toEqual([['立即购买', { buy: {} }]])
    expect(say('pre_sale', plain)).toEqual([['立即付定金', { buy: {} }]])
  })

  it('open a group, join a friend\'s, or invite to the shopper\'s own', () => {
    const { spec_price } = group
    const { promotional_goods_price: price } = group.promotional_data!
    expect(say('join_group', pair({}))).toEqual([
      [`￥${spec_price} 起`, '直接购买', { buy: { group: -1, atNormalPrice: true } }],
      [`￥${price} 起`, '立即拼团', { buy: { group: -1 } }],
    ])
    // Without specifications there is no "起", but the space before it stays.
    expect(say('join_group', { ...pair({}), goods_spec_sku: [] })[1][0]).toBe(`￥${price} `)
    expect(say('join_group', pair({}), '5')).toEqual([[`￥${price} 起`, '参加好友的团', { buy: { group: '5' } }]])
    // The shopper holds one of three places in group 5, so inviting wins over the invitation that
    // is passed as well.
    expect(say('join_group', pair({ grouping: 1 }, [me]), '5')).toEqual([[`￥${price} 起`, '邀请好友拼团', { page: '/pages_user/pages_collage/collage_detail', query: { collage_id: 5, code: 2 } }]])
  })

  it('follow the shopper\'s own rebate group', () => {
    // The demo record has no entry for user 7, hence no button.
    expect(say('group_purchase_rebate', rebate)).toEqual([])
    expect(say('group_purchase_rebate', withMine(0))).toEqual([['2人团', { buy: {} }]])
    expect(say('group_purchase_rebate', withMine(31))).toEqual([['邀请好友参团', { page: '/pages_microPage/groupRebate/groupRebateInfo', query: { group_id: 9 } }]])
  })

  it('follow the shopper\'s own bargain', () => {
    const action = { page: '/pages_cart/haggle_page/haggle_info', query: { goods_id: bargain.goods_id, haggle_id: bargain.haggle_goods.haggle_id } }
    const free = [['直接购买', { buy: {} }], ['发起砍价', action]]
    expect(say('haggle', withBargain({ haggle_activity: { status: 3, end_time: 0 } }))).toEqual(free)
    expect(say('haggle', withBargain({ haggle_activity: { status: 3, end_time: 0 } }))).toEqual(free)
    // Three of three places are used, which disables starting a bargain. The status isn't
    // overridden here, so the demo record itself must have status 3.
    expect(say('haggle', withBargain({ record_count: 3, people_number: 3 }))[1]).toEqual(['发起砍价', action, true])
    expect(say('haggle', withBargain({ haggle_activity: { status: 1, end_time: 0 } }))).toEqual([['查看进度', action]])
    expect(say('haggle', withBargain({ haggle_activity: { status: 2, end_time: 0 } }))).toEqual([['砍价完成', action]])
  })

  it('offer a group only to those who may still join', () => {
    // Pairs the label with `isOpen`, as the two can disagree.
    const state = (goods: GoodsDetail) => groupsOf(goods, me).map(group => [group.text, group.isOpen])
    expect(state(pair({}, [1]))).toEqual([['去参团', true]])
    expect(state(pair({}, [1, 2, 3]))).toEqual([['已完成', false]])
    // Two of three places are taken, one by the shopper: the label still invites to join, but
    // `isOpen` is false.
    expect(state(pair({}, [1, me]))).toEqual([['去参团', false]])
    expect(state(pair({ grouping: 1 }, [1]))).toEqual([['已参团', false]])
    // Takes both fields together: `limit: 1` alone would leave the group open to a new shopper.
    expect(state(pair({ limit: 1, user_attribute: 'old' }, [1]))).toEqual([['已参团', false]])
  })
})
