/*
 * Fetches the set-up of an icon area in one request. Carousel and brands arrive with their
 * entries, but the star goods and the grid only as a type and an id, from which their goods have
 * to be requested separately.
 */
import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { encodedName, flag, id, list, number, optional, required, text } from '@/shell/schema'

/** A type of 1 makes its id a goods group, any other a category path. */
const IconComponentInfo = {
  title: text,
  bg_color: text,
  carousel: { carousel_switch: flag, list: list({ image_path: text }) },
  brand: { brand_switch: flag, list: list({ brand_id: required(id), icon: text, name: encodedName }) },
  star: { star_switch: flag, star_type: number, star_type_id: id },
  goods_cate: { assembly_type: number, assembly_sign_id: id },
}
export type IconComponentInfo = Infer<typeof IconComponentInfo>

export const iconArea = query<{ id?: Id, component_id?: Id }>('GET /api/v3/iconComponentInfo', { ignoreCode: true }).returns(optional(IconComponentInfo))
