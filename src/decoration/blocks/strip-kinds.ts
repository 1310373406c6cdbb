/*
 * Tells, for each activity, where its content keeps goods and settings, and turns one goods into
 * what its card shows. `readStrip` picks an entry by name, reads the content through `records` and
 * `fields`, builds one context from the settings and calls `card` with it for each goods. The
 * `card` functions keep no state and return plain data, in which `false` switches a line off.
 * Differences between activities belong in these entries, though `readStrip` also has a few
 * exceptions by name.
 */
import type { Component } from 'vue'
import IconAxe from '~icons/tabler/axe'
import IconCash from '~icons/tabler/cash-banknote'
import IconClock from '~icons/tabler/clock-dollar'
import IconCoins from '~icons/tabler/coins'
import IconGift from '~icons/tabler/gift'
import IconPackages from '~icons/tabler/packages'
import IconThumb from '~icons/tabler/thumb-up'
import IconUsers from '~icons/tabler/users-group'
import type { Amount, PriceFormat } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import type { PagePath, QueryInput } from '@/kit/route'
import type { Infer } from '@/shell/schema'
import type { RebateEvent, StripFields, StripGoods } from './strip-fields'
import { BARGAIN_FIELDS, COMMON_FIELDS, GROUP_FIELDS, TOP_FIELDS } from './strip-fields'

interface Note { text: string, color?: string }

/** What one card shows. `false` is a line that the merchant has switched off. */
export interface StripCard {
  image: string
  name: string
  notes?: (Note | false)[]
  /**
   * Either an amount, formatted when it is drawn, or finished text, which the points mall needs
   * for a price such as 500积分+9.9元.
   */
  price: { label?: string, amount: Amount, format?: PriceFormat } | { text: string } | false
  /** Struck through. */
  former?: Note | false
  button?: string | false
  /** Added to the query of the goods page. */
  query?: QueryInput
}

/**
 * Built once per strip by `readStrip`, so the cards of one strip share it.
 */
interface Context {
  /**
   * True for layout 2 only. Cards in the row layout carry less: most buttons depend on this.
   */
  isList: boolean
  showsPrice: boolean
  /** A note in the colour of the setting `color`, if the setting `flag` is on. */
  note: (text: string, flag: string, color: string) => Note | false
  /**
   * Parsed for each kind, but only the group rebate's card uses it.
   */
  event: Infer<typeof RebateEvent>
}

export interface StripKind {
  /** Where the content has its goods, its settings and, if apart from those, its style. */
  records: [goods: string, settings: string, style?: string]
  /**
   * Maps the common name of a setting to the key under which this kind sends it.
   */
  fields: StripFields
  icon: Component
  /** The page behind "more". */
  list: PagePath
  card: (goods: Infer<typeof StripGoods>, context: Context) => StripCard
  /** These settings count only as numbers. */
  strict?: (keyof StripFields)[]
  /** Settings that the merchant can't change. */
  fixed?: Record<string, unknown>
}

/**
 * Group work and the points mall don't use this, as their image or title has another field name.
 * Kinds with a nested record pass `goods.goods`.
 */
const plain = (goods: { image_url: string, goods_name: string }) => ({ image: goods.image_url, name: goods.goods_name })

/**
 * Type 2 with a voucher of 10 gives 返10元优惠券. A type outside 1 to 3 gives undefined, which the
 * caller must replace.
 */
function rebateText({ rebate_type, rebate_value, voucher }: Context['event']) {
  return { 1: `返${rebate_value}元现金红包`, 2: `返${voucher.money}元优惠券`, 3: `返${rebate_value}积分` }[rebate_type]
}

/** The blocks that show a few goods of one activity under a link to its list. */
export const stripKinds = {
  group_work: {
    records: ['groupGoods', 'groupComponents', 'groupComponentsStyle'],
    fields: GROUP_FIELDS,
    icon: IconUsers,
    list: '/pages_cart/groupIndex/groupIndex',
    // The button depends on the price: a list with the price switched off shows no button either.
    card: (goods, { isList, showsPrice, note }) => ({
      image: goods.goods_image,
      name: goods.goods_name,
      notes: [note(`${goods.group_num}人团`, 'show_group_num', 'group_num_color')],
      price: showsPrice && { amount: goods.spec_price },
      button: isList && showsPrice && '立即拼团',
    }),
  },
  haggle_com: {
    records: ['goodsData', 'haggleComponents', 'haggleComponentsStyle'],
    fields: BARGAIN_FIELDS,
    icon: IconAxe,
    list: '/pages_cart/haggle_page/haggle_page',
    // The original price appears in the list layout without a setting of its own, and there is a
    // button in both layouts, with different words.
    card: (goods, { isList, showsPrice }) => ({
      ...plain(goods),
      notes: [isList && { text: `原价${goods.goods_price}` }],
      price: showsPrice && { label: isList ? '最低可砍至' : '', amount: goods.minimum_price },
      button: isList ? '发起砍价' : '立即砍价',
    }),
  },
  group_rebate_com: {
    records: ['goods', 'component'],
    fields: COMMON_FIELDS,
    icon: IconCash,
    list: '/pages_microPage/groupRebate/groupRebate',
    // Name and image come from the nested goods, but the price and `spec_sku` from the outer
    // record. The rebate line is for the row layout only, and `spec_sku` goes into the query so
    // that the goods page receives the specification.
    card: (goods, { isList, showsPrice, note, event }) => ({
      ...plain(goods.goods),
      notes: [note(`${event.number_of_people}人团`, 'is_show_people_num', 'people_num_color'), !isList && { text: rebateText(event) ?? '', color: 'var(--accent)' }],
      price: showsPrice && { amount: goods.event_price_spec },
      button: isList && '去开团',
      query: { spec_sku: goods.spec_sku, isGroupRebate: 1 },
    }),
  },
  goods_presale_com: {
    records: ['goods', 'component'],
    fields: { ...COMMON_FIELDS, priceColor: '' },
    icon: IconClock,
    list: '/pages_microPage/goodsPreSale/goodsPreSale',
    // The price ignores `showsPrice`: it is drawn even when the merchant's setting is 0.
    card: goods => ({ ...plain(goods.goods), price: { label: '预售', amount: goods.pre_sale_price, format: 'plain' }, query: { isPreSale: 1 } }),
  },
  shop_procurement: {
    records: ['goods', 'shop_procurement'],
    fields: { ...TOP_FIELDS, layout: 'show_style_type', priceColor: '' },
    icon: IconPackages,
    list: '/pages_microPage/goodsWholesale/goodsWholesale',
    // Unlike in group work, the button stays when the price is hidden.
    card: (goods, { isList, showsPrice }) => ({
      ...plain(goods),
      price: showsPrice && { label: '批发价:', amount: goods.spec_price, format: 'plain' },
      button: isList && '立即购买',
    }),
  },
  newuser_com: {
    records: ['goods', 'new_user_only'],
    fields: TOP_FIELDS,
    strict: ['headerType'],
    fixed: { title: '新人专享', show_type: 1, show_num: undefined },
    icon: IconGift,
    list: '/pages_cart/newUserMore/newUserMore',
    // The usual price is struck through only if it differs from the new-user price. Both go
    // through `cents` first, because contents send amounts as numbers and as text, and a direct
    // comparison could find 9.9 and '9.90' different.
    card: (goods, { showsPrice, note }) => ({
      ...plain(goods),
      price: showsPrice && { amount: goods.purchase_price },
      former: cents(goods.goods_price) !== cents(goods.purchase_price) && note(`¥${goods.goods_price}`, 'is_show_event_price', 'event_price_color'),
      query: { isNewUser: 1, spec_sku: goods.spec_sku },
    }),
  },
  today_reco_com: {
    records: ['goods', 'component'],
    fields: COMMON_FIELDS,
    strict: ['headerType', 'showsName', 'showsPrice'],
    icon: IconThumb,
    list: '/pages_microPage/todayRecommend/todayRecommend',
    // Sale prices of 20 and 15.5 show 15.5. With an empty list `at(-1)` is undefined, and the
    // optional access passes on an undefined amount instead of throwing.
    card: (goods, { isList, showsPrice }) => ({ ...plain(goods), price: showsPrice && { amount: goods.sale_price.at(-1)?.spec_price }, button: isList && '立即购买' }),
  },
  point_mall: {
    records: ['goods', 'component'],
    fields: TOP_FIELDS,
    strict: ['headerType', 'showsName', 'showsPrice'],
    icon: IconCoins,
    list: '/pages_cart/pointShop/pointShop',
    // The money part is left out when it comes to zero: 500 points and 9.9 give 500积分+9.9元, 500
    // points and 0 give 500积分. The button goes when the price goes.
    card: ({ images, title, need_integral, need_money }, { isList, showsPrice }) => ({
      image: images,
      name: title,
      price: showsPrice && { text: `${need_integral}积分${cents(need_money) ? `+${need_money}元` : ''}` },
      button: isList && showsPrice && '立即兑换',
    }),
  },
} satisfies Record<string, StripKind>
/**
 * `satisfies` checks each entry but keeps the literal keys, so this is the union of the names and
 * grows with each new entry.
 */
export type StripName = keyof typeof stripKinds
