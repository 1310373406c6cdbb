/*
 * Checks which storage records and which query a purchase leaves, from opening order submission to
 * buying again. Each case starts with all the records filled with stale values, so one that is
 * neither overwritten nor removed can show up in the assertions. The cases buy through `buyGoods`
 * or `buyLines`, then read back through `openedPurchase` with the opened page's query, and through
 * `lastPurchase`.
 */
import { beforeEach, expect, it } from 'vitest'
import { stack } from '@/kit/page'
import { startStack } from '@/kit/stack'
import { openStorage, storage } from '@/kit/storage'
import { store } from '@/shell/store'
import { currentPage } from '@/testing/current-page'
import type { CartLine } from '@/cart/api'
import { buyGoods, buyLines, closeCheckout, forgetPurchase, lastPurchase, openedPurchase } from './purchase'
import type { BuyGoodsInfo } from './submit/api'

const KEYS = ['buyGoodsInfo', 'collage', 'encryptGoods_assemble_id', 'encryptGoods_assemble_group_id', 'buyAgainGoods', 'buyAgainGoodsId', 'buyAgainGoodsName', 'buyAgainGoodsImg', 'buyGoodsCart'] as const
/**
 * Lists the remaining records in the order of `KEYS`, which the expected arrays must follow.
 */
const kept = () => KEYS.filter(key => storage.get(key) !== undefined)
/**
 * A function, because each purchase puts another page on top.
 */
const opened = () => stack.at(-1)!

const tea = { goods_id: 7, goods_name: '锡兰红茶', image_url: '/tea.svg' }
const info: BuyGoodsInfo = { goods_id: 7, goods_sku: 'TEA', spec_sku: '12_40', buy_num: 2, promotion_type: 0 }
const line = { cart_id: 31, goods_id: 9, goods_sku: 'NUT', spec_sku: '5', num: 3, goods_name: '坚果', is_select: 1 } as CartLine

beforeEach(async () => {
  localStorage.clear()
  await openStorage()
  // `buyLines` copies this id into the lines it keeps.
  store.userInfo = { id: 1001 }
  startStack({ settings: () => ({}), load: async () => ({}) }, ['/'])
  // Left over from an earlier purchase.
  for (const key of KEYS) storage.set(key, { stale: true } as never)
})

it('hands one goods to order submission, and nothing of an earlier purchase', () => {
  buyGoods(currentPage(), info, tea)
  expect(opened()).toMatchObject({ path: '/pages_cart/submit_order/submit_order', query: {} })
  // The stale `collage` is gone: without `isGroupGoods` nothing replaces it, and it reads as an
  // empty string.
  expect(openedPurchase(opened().query)).toEqual({ cartId: [], buyGoodsInfo: info, collage: '', is_assemble: 0 })
  expect(lastPurchase()).toEqual({ info, goods: tea, lines: [] })

  closeCheckout()
  // `buyGoodsCart` is missing because remembering one goods first forgets the whole previous
  // purchase.
  expect(kept()).toEqual(['buyAgainGoods', 'buyAgainGoodsId', 'buyAgainGoodsName', 'buyAgainGoodsImg'])
})

it('marks a group buy only when checkout was opened for one', () => {
  buyGoods(currentPage(), info, tea, { isGroupGoods: true, activityId: -1 })
  expect(opened().query).toEqual({ activityId: '-1' })
  // The record holds the goods' id, 7, while the activity's id, -1, travels in the query.
  expect(storage.get('encryptGoods_assemble_id')).toBe(7)
  expect(openedPurchase(opened().query)).toMatchObject({ collage: 1, is_assemble: 1 })
  // The record is still stored, but without an activity in the query it doesn't count.
  expect(openedPurchase({})).toMatchObject({ is_assemble: 0 })

  buyGoods(currentPage(), info, tea, { isGroupGoods: true })
  expect(openedPurchase(opened().query)).toMatchObject({ collage: 1, is_assemble: 0 })
})

it('passes cart lines by their ids, and keeps them for buying again', () => {
  // Fills the records of a single goods, which `buyLines` then has to clear.
  buyGoods(currentPage(), info, tea, { activityId: 35 })
  buyLines(currentPage(), [line, { ...line, cart_id: 32, spec_sku: '6' }], { isbsgoods: 1 })
  expect(opened().query).toEqual({ cartId: '31,32', isbsgoods: '1' })
  expect(kept()).toEqual(['buyGoodsCart'])
  const again = { goods_id: 9, goods_sku: 'NUT', spec_sku: '5', user_id: 1001, num: 3 }
  expect(lastPurchase()).toEqual({ lines: [again, { ...again, spec_sku: '6' }] })

  // Puts a single goods back beside the cart. The `cartId` in the query makes `openedPurchase`
  // clear the checkout records before it reads them.
  storage.set('buyGoodsInfo', info)
  expect(openedPurchase(opened().query)).toMatchObject({ cartId: ['31', '32'], buyGoodsInfo: undefined })
  forgetPurchase()
  expect(kept()).toEqual([])
})

// Each row gives the terms bought on, then those expected to remain. The bargain has no promotion
// type, so `haggle_goods` alone must mark it as one-time.
it.each<[string, Partial<BuyGoodsInfo>, Partial<BuyGoodsInfo>]>([
  ['a bargain', { haggle_goods: 1, promotion_type: undefined }, {}],
  ['a group rebate', { promotion_type: 4, promotion_id: 51 }, {}],
  ['the rest of a pre-sale', { promotion_type: 5, promotion_id: 71 }, {}],
  ['from a group chain', { promotion_type: 2, promotion_id: 8 }, { promotion_type: 2, promotion_id: 8 }],
])('buys the same goods again after %s, on terms that still hold', (_, terms, again) => {
  // Takes out the default promotion type 0, so that the expected value has only the terms its row
  // names.
  const { promotion_type, ...goods } = info
  buyGoods(currentPage(), { ...info, ...terms }, tea)
  expect(lastPurchase().info).toEqual({ ...goods, ...again })
})
