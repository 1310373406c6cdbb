import { get } from '@/shell/endpoint'

/** Province, city or district; districts have no children. */
export interface RegionNode { id: number, name: string, children?: RegionNode[] }

export const regionTree = get<{ list: RegionNode[] }, { all: 1 }>('api/areas/index')
/** Where the phone seems to be: ids and names of the three levels, joined by "_". */
export const regionOfVisitor = get<{ associated_path: string, associated_path_alias: string } | null>('/web/location_by_ip')
