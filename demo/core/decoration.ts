import type { LiveRooms } from '@/decoration/schemas/texts'
import type { Id, Sent } from '@/shell/schema'
import { idSequence } from './ids'
import { featureInSetup } from './setup-scope'
import type { Shopper } from './shoppers'

/** A block's content by its schema. Its records may have more fields: margins and links are read through tables. */
export type BlockContent<Schema> = { [Key in keyof Sent<Schema>]: WithMore<Sent<Schema>[Key]> }
type WithMore<Value> = Value extends readonly (infer Item)[]
  ? readonly WithMore<Item>[]
  : Value extends object ? { [Key in keyof Value]: WithMore<Value[Key]> } & Record<string, unknown> : Value

/** What a block's content may depend on. `id` is the block's own. */
export interface BlockRequest { id: number, visitor?: Shopper, baseUrl: string }

export interface NewBlock {
  component_name: string
  /** The block's content. A function is called for each request, for content that depends on time or shopper. */
  component_data: object | ((request: BlockRequest) => object)
  /** Blocks are sorted by this. On the home page 10 to 35 are the head, 40 to 70 the promotions, and 1000 is the goods list at the end. */
  position?: number
}
interface Block extends NewBlock { id: number, template_view_id: number }

/** An entry of a menu of icons. `icon` is a picture's name, as for `picture()`. */
export interface MenuLink {
  title: string
  url: string
  icon: string
  hue: number
  /** Lists the entry only for these visitors: for a page that would refuse all others. */
  serves?: (visitor?: Shopper) => boolean
}

/** The home page's icon grid, the user centre's tool menu, and the micro page that lists the campaigns. */
type Menu = 'home' | 'tools' | 'campaigns'

export const HOME_PAGE = 1

/** The pages that the merchant composes. Any feature may add to them; the decoration feature serves them. */
export function createDecoration() {
  let blocks: Block[] = []
  const microPages: { id: number, name: string }[] = []
  const menus: Record<Menu, (MenuLink & { feature: string })[]> = { home: [], tools: [], campaigns: [] }
  const nextBlockId = idSequence(10)
  const nextPageId = idSequence(HOME_PAGE)

  function addBlock(fields: NewBlock, page = HOME_PAGE): Block {
    const block = { ...fields, id: nextBlockId(), template_view_id: page }
    blocks.push(block)
    return block
  }

  const linksOf = (menu: Menu, visitor?: Shopper) => menus[menu].filter(({ serves }) => serves?.(visitor) ?? true)

  return {
    microPages,
    /** Badges of the user centre that the orders alone don't tell. */
    orderCounts: { afterSale: (_shopper: Shopper): number => 0 },
    /** The rooms that the live blocks show. */
    liveRooms: (): BlockContent<typeof LiveRooms.LiveComponentList>['list'] => [],
    addBlock,
    removeBlocks(which: (block: Block) => boolean) { blocks = blocks.filter(block => !which(block)) },
    addLinks(menu: Menu, ...links: MenuLink[]) { menus[menu].push(...links.map(link => ({ ...link, feature: featureInSetup() }))) },
    linksOf,
    /** The links of a menu under headings, by the features that added them. The heading that names none takes the rest. */
    sections(menu: Menu, headings: Record<string, string[]>) {
      const named = Object.values(headings).flat()
      return Object.entries(headings).map(([title, features]) => ({
        title,
        links: (visitor?: Shopper) => linksOf(menu, visitor).filter(({ feature }) => features.length ? features.includes(feature) : !named.includes(feature)),
      }))
    },
    /** `url` opens the page from a menu or a block's page link. */
    addMicroPage(name: string, content: NewBlock[]) {
      const id = nextPageId()
      microPages.push({ id, name })
      return { id, name, url: `/pages_microPage/microPage/microPage?id=${id}`, blocks: content.map(block => addBlock(block, id)) }
    },
    blocksOf: (page: Id) => blocks.filter(block => block.template_view_id === Number(page)).sort((a, b) => (a.position ?? 100) - (b.position ?? 100)),
    findBlock: (id: Id) => blocks.find(block => block.id === Number(id)),
  }
}

/** A block's content as it is sent. The items of its lists get ids: `blockOfItem` leads back from one to the block. */
export function contentOf({ id, component_data }: Block, { visitor, baseUrl }: Omit<BlockRequest, 'id'>): Record<string, unknown> {
  const content = typeof component_data === 'function' ? component_data({ id, visitor, baseUrl }) : component_data
  const withIds = (item: unknown, i: number) => typeof item === 'object' ? { id: id * 100 + i, component_id: id, assembly_id: id, ...item } : item
  return Object.fromEntries(Object.entries(content).map(([field, value]) => [field, Array.isArray(value) ? value.map(withIds) : value]))
}

export const blockOfItem = (itemId: Id) => Math.floor(Number(itemId) / 100)
