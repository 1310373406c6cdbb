/*
 * Names the product page scenarios, each with a route, a query, a shopper and a text that the page
 * shows. Most come from one helper that takes a key of the seeded products, so a misspelt product
 * fails type checking.
 */
import type { QueryInput } from '@/kit/route'
import type { Demo } from '#demo/index'
import type { Example } from '#demo/scenario'
import { defineExamples } from '#demo/scenario'

/**
 * The query is a function because the product's id is known only once a shop exists. Extra query
 * fields are spread after `goods_id`. Entries that need another shopper, or none, spread this
 * result and then override `as`.
 */
const detail = (goods: keyof Demo['seeds']['goods'], shows: string, query?: QueryInput): Example =>
  ({ route: '/pages_user/goods_detail/goods_detail', query: shop => ({ goods_id: shop.seeds.goods[goods].id, ...query }), as: 'lin', shows })

export default defineExamples({
  'plain': detail('redWine', '赤霞珠'),
  'video': detail('roseParfum', '午夜玫瑰'),
  'sold-out': detail('cheese', '硬质奶酪'),
  'flash-sale': detail('flashSale', '哑光口红'),
  'flash-sale-soon': detail('flashSaleSoon', '气垫粉底'),
  'subsidy': detail('officialSubsidy', '头戴耳机'),
  'low-price': detail('lowPrice', '果蔬泡芙'),
  'half-price': detail('halfPrice', '洁面慕斯'),
  'watermark': detail('watermark', '香薰蜡烛'),
  'wholesale': detail('wholesale', '每日坚果'),
  'members-only': detail('memberGoods', '起泡葡萄酒'),
  'group-buy': detail('groupBuy', '电动牙刷'),
  'lucky-group': detail('luckyGroup', '黑巧克力'),
  'group-rebate': detail('groupRebate', '咖啡豆'),
  'pre-sale': detail('preSale', '游戏机'),
  'bargain': detail('bargain', '双肩包'),
  'new-user': { ...detail('newUser', '维生素C', { isNewUser: 1 }), as: 'xin' },
  'signed-out': { ...detail('babyMilk', '配方奶粉'), as: undefined },
  'reviews': { route: '/pages_user/goods_detail/commentList', query: shop => ({ id: shop.seeds.goods.mask.id }), shows: '第三次回购' },
})
