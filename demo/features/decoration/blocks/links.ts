import type { Goods, GoodsGroup } from '#demo/core/goods'

// The link fields of a block's item. Each kind of block has its own codes: see `src/decoration/links.ts`.

/** A micro page, as the merchant's editor writes it. */
export const microLink = ({ id }: { id: number }) => `micropage://xxx_micropage_url?template_view_id=${id}`

/** For the blocks with a `link_type`. */
export const link = {
  page: (url: string) => ({ link_type: 1, url }),
  /** A micro page or a web address. */
  outside: (url: string) => ({ link_type: 4, url }),
  /** A hot area names its group in `goods_data`, the others in `goods_type_id`. */
  group: ({ id }: GoodsGroup) => ({ link_type: 3, goods_type: 1, goods_type_id: id, goods_data: id }),
  /** For a graphic or an image-text card: `id` is that of the selection. */
  selection: (id: number) => ({ link_type: 3, goods_type: 2, id }),
}

export const cubeLink = {
  page: (url: string) => ({ url_type: 1, url }),
  outside: (url: string) => ({ url_type: 3, url }),
  group: ({ id }: GoodsGroup) => ({ url_type: 2, goods_type: 1, goods_type_id: id }),
  goods: (goods: Goods[]) => ({ url_type: 2, goods_type: 2, goods_data: goods.map(({ id }) => id) }),
}
