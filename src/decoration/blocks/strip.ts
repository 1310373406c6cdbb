/*
 * Turns an activity strip's raw content into a heading, styles and cards, and saves goods for the
 * list pages that need them. `readStrip` takes the kind's entry, parses the goods, stops early if
 * nothing is to be drawn, merges the settings and maps each goods through the kind's `card`.
 * `storeGoodsForList` works from the raw content instead, because its goods must reach storage
 * uncut.
 */
import { storage } from '@/kit/storage'
import { anything, flag, isRecord, list, number, optional, parse, strictNumber, text } from '@/shell/schema'
import type { Heading } from './BlockHeader.vue'
import { points } from './box'
import type { StripFields } from './strip-fields'
import { RebateEvent, StripGoods } from './strip-fields'
import type { StripKind, StripName } from './strip-kinds'
import { stripKinds } from './strip-kinds'

/** An activity strip's content in the one form that its component draws. Undefined where it draws nothing. */
export function readStrip(name: StripName, content: Record<string, unknown>) {
  // A kind without a third record uses its settings as its style. The new-user strip is shown by
  // `is_visible` alone; the others need goods, and all but group work a style value too, for which
  // an empty array is enough.
  const { records: [goodsKey, settingsKey, styleKey = settingsKey], fields, icon, card, strict = [], fixed }: StripKind = stripKinds[name]
  const goods = parse(list(StripGoods), content[goodsKey])
  const isShown = name === 'newuser_com' ? parse(flag, content.is_visible) : goods.length && (content[styleKey] || name === 'group_work')
  if (!isShown) return undefined

  // Later spreads win: settings over style, and `fixed` over both. A fixed `show_num` of undefined
  // thereby cancels the count that was sent.
  const recordAt = (key: string) => isRecord(content[key]) ? content[key] : {}
  const settings = { ...recordAt(styleKey), ...recordAt(settingsKey), ...fixed }
  const textOf = (field: keyof StripFields) => parse(text, settings[fields[field]])
  const numberOf = (field: keyof StripFields) => parse(strict.includes(field) ? optional(strictNumber, 0) : number, settings[fields[field]])

  // Layout 2 is the list and 1 the row; with another value the heading is drawn without cards.
  const layout = numberOf('layout')
  const context = {
    isList: layout === 2,
    showsPrice: name === 'shop_procurement' ? numberOf('showsPrice') !== 0 : numberOf('showsPrice') === 1,
    // Gives `false` when the switch isn't 1, which a card takes as a line left out.
    note: (words: string, isOn: string, color: string) => parse(flag, settings[isOn]) === 1 && { text: words, color: parse(text, settings[color]) },
    event: parse(RebateEvent, content.event),
  }
  const heading: Heading = {
    title: textOf('title'),
    titleColor: parse(text, settings.title_color),
    titleSize: numberOf('titleSize'),
    background: textOf('headerColor'),
    image: numberOf('headerType') === 2 ? textOf('headerImage') : '',
    icon: textOf('icon'),
    builtInIcon: icon,
    more: textOf('more'),
    moreColor: textOf('moreColor'),
    moreSize: numberOf('moreSize'),
    arrowColor: textOf('arrowColor'),
  }
  const radius = parse(number, settings.goods_border_radius)
  // The bargain strip sets neither variable in its list layout, and in a row it uses the radius
  // directly as pixels instead of through `points`.
  const cardStyle = name !== 'haggle_com'
    ? { '--card': textOf('cardColor'), '--corner': points(radius) }
    : context.isList ? {} : { '--card': textOf('cardColor'), '--corner': `${radius}px` }

  // An undefined `show_num` makes `slice` keep all the goods, while 0 keeps none. Each card also
  // carries its parsed goods.
  return {
    look: settings,
    heading,
    isList: context.isList,
    showsName: numberOf('showsName') === 1,
    gap: parse(number, settings.goods_padding),
    style: { ...cardStyle, '--name-color': textOf('nameColor'), '--price-color': textOf('priceColor') },
    cards: (layout === 1 || layout === 2 ? goods : [])
      .slice(0, parse(optional(number), settings.show_num))
      .map(one => ({ ...card(one, context), goods: one })),
  }
}

/** Two of the list pages request nothing: they show all the goods of the block, which they find in storage. */
export function storeGoodsForList(name: StripName, { goods }: Record<string, unknown>) {
  // Whole records are kept, not only the fields of `StripGoods`, and `show_num` isn't applied. For
  // new users the price is also split at the point: '9.90' becomes ['9', '90'].
  const sent = parse(list(anything), goods).filter(isRecord)
  if (name === 'today_reco_com') storage.set('todayRecomendGoods', sent)
  if (name === 'newuser_com') storage.set('newUserGoods', sent.map(one => ({ ...one, goods_price_arr: parse(text, one.purchase_price).split('.') })))
}
