import { get } from '@/shell/endpoint'
import type { RegionNode } from '@/shell/store'

export type { RegionNode }

export const regionTree = get<{ list: RegionNode[] }, { all: 1 }>('api/areas/index')
/** Where the phone seems to be: ids and names of the three levels, joined by "_". */
export const regionOfVisitor = get<{ associated_path: string, associated_path_alias: string } | null>('/web/location_by_ip')
