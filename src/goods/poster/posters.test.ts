/*
 * Checks both kinds of poster by the items they return, without drawing anything. Settings go
 * through the GoodsPosterInfo schema first, as `infoWith` does, so numbers sent as text, nulls and
 * missing fields are tested together with the layouts. The goods are passed in directly.
 */
import { describe, expect, it } from 'vitest'
import type { CustomPoster } from '@/common/poster/api'
import { GoodsPosterInfo } from '@/common/poster/api'
import type { Poster, TextItem } from '@/common/poster/poster'
import type { Sent } from '@/shell/schema'
import { parse } from '@/shell/schema'
import { builtInPoster } from './built-in'
import type { PosterGoods } from './content'
import { merchantPoster } from './merchant'

/**
 * The shape before parsing, which lets a test write a number as text.
 */
type Design = Sent<typeof CustomPoster>

const goods: PosterGoods = { goods_id: 7, goods_name: '护手霜', getGoodsImages: { image_url: 'http://img.example/7.jpg' }, spec_price: '88' }
const infoWith = (fields: object) => parse(GoodsPosterInfo, { img: 'qr.png', header_title: '好物', subheading: '直达', poster_template_id: 1, ...fields })
const info = infoWith({})
/**
 * Sets the activity price and the flash sale's state together. Whether either counts depends on
 * the kind passed to the poster.
 */
const at = (price: string, state = 1) => ({ ...goods, promotional_data: { promotional_goods_price: price, flash_sale: { state } } })
/**
 * Drops the pictures and keeps the order of the texts, which the tests below rely on.
 */
const texts = (poster?: Poster) => poster!.items.filter((item): item is TextItem => 'text' in item)

describe('the built-in layouts', () => {
  it.each([
    ['an odd fraction', { ...goods, spec_price: 399.5 }, 'default', ['399', '.5起'], 45],
    ['no fraction', goods, 'default', ['88', '.00起'], 30],
    ['the lower end of a range', { ...goods, spec_price: '59.90-99.00' }, 'default', ['59', '.90起'], 30],
    ['the activity price', at('66.60'), 'join_group', ['66', '.60起'], 30],
    ['a running flash sale', at('66.60', 3), 'flash_sale', ['66', '.60起'], 30],
    ['a flash sale that is over', at('66.60', 2), 'flash_sale', ['88', '.00起'], 30],
    ['an activity whose price the poster does not promise', at('66.60'), 'pre_sale', ['88', '.00起'], 30],
  ])('show %s', (_, goods, kind, [whole, fraction], width) => {
    // The texts start with title, subheading and currency sign, so the digits and the fraction are
    // the fourth and fifth.
    const amount = texts(builtInPoster(goods, kind, info)).slice(3, 5)
    expect(amount.map(item => item.text)).toEqual([whole, fraction])
    // The distance is 15 units a digit: 45 for 399 and 30 for 88.
    expect(amount[1].x - amount[0].x).toBe(width)
  })

  it('print nothing for texts sent as null', () => {
    const poster = builtInPoster(goods, 'default', infoWith({ header_title: null, subheading: null }))
    expect(texts(poster).map(item => item.text).join('')).toBe('￥88.00起护手霜')
    // Without a price the currency sign has to go too, not just the digits.
    expect(texts(builtInPoster({ ...goods, spec_price: '' }, 'default', infoWith({}))).map(item => item.text).join('')).not.toContain('￥')
  })

  it('are chosen by number or text, the third where the choice is unknown', () => {
    const button = (poster_template_id?: number | string) => builtInPoster(goods, 'default', infoWith({ poster_template_id })).button?.fill
    // The last five, from undefined to the empty text, all end at the third layout.
    expect([1, '2', undefined, 0, 3, 10, ''].map(button)).toEqual(['#FF360E', '#955FF8', ...Array.from({ length: 5 }, () => '#DDBC89')])
    expect(button('4')).toBe(button(4))
  })
})

describe('a merchant\'s own poster', () => {
  const design: Design = { poster_style: 0, bg_type: 2, bg: 'bg.png', show_contents: '0,1,2,3,4,5,6,7', contents_color: '#111', qrcode_position: '1' }
  const draw = (changes: Design, product = goods, kind = 'default') =>
    merchantPoster(product, kind, infoWith({ is_use_custom_poster: 1, custom_poster: { ...design, ...changes } }), { username: 'Lin' })

  it('shows what the merchant chose and nothing else', () => {
    const pictures = (changes: Design) => draw(changes)!.items.map(item => 'picture' in item && item.picture)
    // No background here, because the design's bg_type of 2 stands for none; the next line
    // switches it on with '1'.
    expect(pictures({ show_contents: '2,6' })).toEqual(['https://img.example/7.jpg', 'qr.png'])
    expect(pictures({ show_contents: '6', bg_type: '1' })).toEqual(['bg.png', 'qr.png'])
    // An empty list must not be read as code 0, which would put the avatar on the poster.
    expect(pictures({ show_contents: '' })).toEqual([])
  })

  // ￥59.90 has six characters, so the struck price starts at 15 + 14 * 5 + 4 = 89, or at 119 + 70
  // + 6 = 195 with the code on the left.
  it.each([['1', 15, 89], [2, 119, 195]])('with the code at %s strikes the list price beside an activity price', (qrcode_position, x, struck) => {
    const prices = texts(draw({ qrcode_position, show_contents: '4,5' }, at('59.90'), 'half_price'))
    expect(prices.map(({ text, x, struck }) => [text, x, struck])).toEqual([['￥59.90', x, undefined], ['￥88', struck, true]])
    expect(texts(draw({ show_contents: '4,5' })).map(item => item.text)).toEqual(['￥88'])
  })

  it('names the sharer according to its style', () => {
    // An empty style counts as 0, the tall poster. The low one shows the bare name.
    expect([0, '', 1].map(poster_style => draw({ poster_style, show_contents: '1' })).map(poster => [poster!.height, texts(poster)[0].text]))
      .toEqual([[465, '来自 Lin 的分享'], [465, '来自 Lin 的分享'], [435, 'Lin']])
  })

  // Either a flag that is off or a missing design is enough to fall back.
  it.each([[undefined, design], [0, design], ['0', design], [1, undefined], [1, null]])('falls back to the built-in layouts for the flag %s with the design %o', (is_use_custom_poster, custom_poster) => {
    expect(merchantPoster(goods, 'default', infoWith({ is_use_custom_poster, custom_poster }), {})).toBeUndefined()
  })
})
