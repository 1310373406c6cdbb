import { query } from '@/shell/endpoint'
import { id, list, required, text } from '@/shell/schema'

export type { RegionNode } from '@/shell/store'

const District = { id: required(id), name: text }
const City = { ...District, children: list(District) }
const Province = { ...District, children: list(City) }

export const regionTree = query<{ all: 1 }>('GET api/areas/index', { ignoreCode: true }).returns({ list: list(Province) })
/** The region of the phone's IP address: ids and names of the three levels, joined by "_". */
export const regionOfVisitor = query('GET /web/location_by_ip').returns({ associated_path: text, associated_path_alias: text })
