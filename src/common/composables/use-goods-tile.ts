import { computed } from 'vue'
import { usePage } from '@/kit/page'
import type { QueryInput } from '@/kit/route'
import type { Id } from '@/shell/schema'
import type { GoodsPictureFields } from '../utils/goods-picture'
import { goodsPicture } from '../utils/goods-picture'
import type { Amount, PriceFormat } from '../utils/money'
import { cents } from '../utils/money'
import { openGoods } from '../utils/open-goods'

/** The props that `GoodsRow` and `GoodsCard` share. */
export interface GoodsTileProps {
  goods: GoodsPictureFields & { goods_id: Id, goods_name: string, goods_price?: Amount }
  /** Replaces `goods.goods_price`. */
  price?: Amount
  priceFormat?: PriceFormat
  priceSign?: '￥' | '¥'
  /** `contain` shows the whole picture. */
  fit?: 'cover' | 'contain'
  /** A goods without a picture gets no placeholder. */
  optionalPicture?: boolean
  /** A tag before the name. */
  tag?: string
  /** Says "已售罄" and does not open. */
  soldOut?: boolean
  /** Added to the query of the goods page. */
  query?: QueryInput
  /** `@open` replaces opening the goods page. */
  onOpen?: () => void
}

export function useGoodsTile(props: GoodsTileProps, size: 'large' | 'small') {
  const page = usePage()
  const picture = computed(() => goodsPicture(props.goods, size))
  const amount = computed(() => {
    const price = props.price ?? props.goods.goods_price
    // The server gives a sold-out goods a price of 0.
    return props.soldOut && !cents(price) ? '' : price
  })

  function open() {
    if (props.soldOut) return
    if (props.onOpen) return props.onOpen()
    const { goods_id, goods_name } = props.goods
    openGoods(page, { goods_id, goods_name, image_url: picture.value, goods_price: amount.value }, props.query)
  }
  return { picture, amount, open }
}
