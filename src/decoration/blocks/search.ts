/*
 * Describes the fields read from a search block's content: an optional style record and an info
 * record with the title and two switches.
 */
import { flag, id, number, optional, text } from '@/shell/schema'

export const Search = {
  SearchComponentStyle: optional({
    assembly_background: text,
    fillet_number: number,
    /** The title's alignment: 1 left, 2 centre, 3 right. */
    position: number,
    size_color: text,
    icon_color: text,
    btn_color: text,
    assembly_id: optional(id),
  }),
  SearchComponentInfo: { search_title: text, customer_status: flag, sign_status: flag, sign_info: optional({ image: text }) },
}
