/*
 * Declares the one request behind the new-brands page, with a reply schema that the static type is
 * inferred from, so a changed field changes both.
 */
import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { flag, id, list, oneOf, optional, required, text } from '@/shell/schema'

/** 0 a goods group, 1 chosen goods. */
const SourceKind = oneOf([0, 1])

/**
 * Rows of `good_banner` and `video_list` must bring their id, while a `good_thing` row may come
 * without one.
 */
const CuttingEdgeInfo = {
  data: {
    color: text,
    banner_image: text,
    area_image: text,
    good_thing_logo: text,
    video_logo: text,
    want_buy_logo: text,
    want_buy_status: flag,
    want_buy_type: SourceKind,
    want_buy_id: id,
  },
  good_banner: list({ goods_id: required(id), goods_image: text }),
  good_thing: list({ id, title: text, image: text, type: SourceKind, group_category_id: id }),
  video_list: list({ id: required(id), video_image: text, video_title: text }),
}
export type CuttingEdgeInfo = Infer<typeof CuttingEdgeInfo>

export const newBrands = query('GET /api/v2/cuttingEdge').returns(optional(CuttingEdgeInfo))
