import { query } from '@/shell/endpoint'
import type { Id } from '@/shell/schema'
import { amount, id, list, mapped, number, optional, text } from '@/shell/schema'
import type { ByLimit, BySize } from '../api'
import { ListedGoods } from '../api'

/** The price is that of the last specification. */
export const GoodsWithPrices = mapped(
  { ...ListedGoods, sale_price: list({ spec_price: amount }) },
  goods => ({ ...goods, goods_price: goods.sale_price.at(-1)?.spec_price ?? '' }),
)
export const NewUserGoods = { ...ListedGoods, spec_sku: text, purchase_price: amount }

/** The ids as a text ("12,34") or as numbers. */
export const chosenGoods = query<ByLimit & { goods_ids?: string | number[] }>('POST /api/v2/showGoodsList').returns(list(ListedGoods))

export const floatingButtonGoods = query<BySize & { type: 'goods_group' | 'single_goods', value?: Id }>('GET /api/component/component_product')
  .returns(mapped({ list: list(GoodsWithPrices) }, data => data.list))

/** The goods' id may come in its picture record alone. */
const AdvertisedGoods = mapped(
  { ...ListedGoods, goods_id: id, GetGoodsImg: optional({ goods_id: id, image_url: text, image_url_small: text }), rand_num: number },
  goods => ({ ...goods, goods_id: goods.goods_id || (goods.GetGoodsImg?.goods_id ?? ''), sales_volume: goods.rand_num }),
)

/** `goods_type` 1: the goods of the group; 2: those chosen for the advert. */
export const categoryAdGoods = query<BySize & { ad_id?: Id, activity_group_id?: Id, goods_type?: Id }>('GET /api/v3/classGoodsList')
  .returns(list(AdvertisedGoods))

export const allFlashSaleGoods = query<BySize>('POST api/v2/SmallShopFlashSale')
  .returns(mapped({ list: list({ ...ListedGoods, pro_goods_price: amount }) }, data => data.list))

export const allGroupBuyGoods = query<ByLimit>('POST /api/v2/showGroupGoods').returns(mapped({ goods: list(ListedGoods) }, data => data.goods))

export const iconEntryGoods = query<BySize & { id?: Id, assembly_id?: Id }>('POST api/v2/SmallAssemblyGoods').returns(list(ListedGoods))
