import type { Shape } from '@/shell/schema'
import type { BlockContent, BlockRequest, NewBlock } from '#demo/core/decoration'
import type { Shop } from '#demo/core/shop'

// Sizes are points on a screen 375 wide.

export const TEXT_COLOR = '#22252b'
export const GREY = '#696f7a'
export const RED = '#ff2d3b'

/** A white card, in the field names that most blocks of goods use. */
export const PANEL = {
  top_padding: 10,
  side_padding: 12,
  bottom_padding: 0,
  bottom_background_color: '',
  component_background_color: '#fff',
  components_background_color: '#fff',
  top_border_radius: 10,
  bottom_border_radius: 10,
}

/** A block whose content is checked against the app's schema. It is built for each request. */
export const block = <Schema extends Shape>(component_name: string, content: (request: BlockRequest) => BlockContent<Schema> & Record<string, unknown>): NewBlock =>
  ({ component_name, component_data: content })

export const groupNamed = ({ goods }: Shop, name: string) => goods.groups.find(group => group.name === name)!
