import { id, list, number, text } from '@/shell/schema'

export const IconGrid = {
  IconComponentList: list({ id, icon_src: text, assembly_name: text }),
  IconComponentStyle: {
    /** 1: as many rows as `max_line` allows. 2: pages of that many rows to swipe through. */
    show_type: number,
    line_number: number,
    max_line: number,
    img_fillet: number,
  },
}
