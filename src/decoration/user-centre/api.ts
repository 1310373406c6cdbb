import { GoodsSummary } from '@/common/api/goods'
import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { anything, flag, id, list, mapped, number, optional, text } from '@/shell/schema'

/** Unlike on the home page, the contents come with the layout. */
const Entry = { component_id: id, component_name: text, component_data: anything }
export type Entry = Infer<typeof Entry>
export const userCentreLayout = query('GET /api/v3/userCenter/componentsList').returns(list(Entry))

export const OrderNumber = { pendingPayment: number, toBeShipped: number, toBeReceived: number, afterSale: number }
export type OrderNumber = Infer<typeof OrderNumber>
export const orderNum = query('POST api/v2/orderNum').returns(OrderNumber)

// The contents of the blocks. Their margins and colours are read by `BlockBox`.

/** Whether a menu entry is shown: 0, "0" and "" hide it, none at all doesn't. */
const status = mapped(anything, value => value === undefined || value === null || Number(value) !== 0)

export const Profile = {
  UserInfoComponentInfo: {
    /** 1: the page's band shows through; otherwise `background_image`. */
    background_type: number,
    background_image: text,
    /** 0 the shopper's avatar or a default one, 1 only the shopper's, 2 the merchant's `avatar`. */
    avatar_type: number,
    avatar: text,
  },
}

const Figure = { key: text, name: text, number: text }
export type Figure = Infer<typeof Figure>
export const Assets = {
  AssetInformationComponentInfo: {
    goods_collect_icon: text,
    goods_collect_title: text,
    browse_records_icon: text,
    browse_records_title: text,
    /** The tile of the red envelopes. */
    my_wallet_icon: text,
    my_wallet_title: text,
    count: list(Figure),
  },
  AssetInformationComponentStyle: {},
}

export const Orders = {
  OrderComponentInfo: {
    component_title: optional(text, '我的订单'),
    button_title: optional(text, '全部订单'),
    list: list({ type: number, status, icon: text, title: text }),
  },
  OrderComponentStyle: {},
}

export const Tools = {
  ServiceComponentInfo: { component_title: optional(text, '常用功能'), list: list({ url: text, title: text, icon: text, status }) },
  /** `layout` 1 is a grid, any other a list. */
  ServiceComponentStyle: { layout: number },
}

/** The server has the two names the wrong way round. */
export const PictureAds = {
  PictureAdvertisementComponentList: { fillet_number: number, selected_color: text, indicator_position: number, indicator_type: number },
  /** `layout` 1 is a carousel, 2 a stack. */
  PictureAdvertisementComponentStyle: { layout: number, list: list({ icon: text }) },
}

export const EquityCard = {
  VipComponentInfo: {
    equity_entrance: flag,
    /** 2: `background_image`. */
    background_type: number,
    background_image: text,
    welfare_privilege_type: flag,
    welfare_privilege_icon: text,
    equity_goods_type: flag,
    equity_goods_icon: text,
    exclusive_discount_type: flag,
    exclusive_discount_icon: text,
    component_id: id,
  },
}

export const Recommended = {
  recommendedComponents: {
    /** 1 two cards a row, 2 a list, 3 a strip. */
    show_style: number,
    title_words: text,
    words_color: text,
    font_size: number,
    goods_title_show: flag,
    goods_title_color: text,
    goods_price_show: flag,
    goods_price_color: text,
  },
  recommendedComponentsStyle: { goods_padding: number, top_border_radius: number, bottom_border_radius: number },
  /** The first page. */
  recommendedGoodsData: list(GoodsSummary),
}
