/*
 * Turns the flat code-to-name lists of the Vant area data into a tree of provinces, cities and
 * districts.
 */
import { areaList } from '@vant/area-data'
import type { RegionNode } from '@/common/region-api'

/** Every province, city and district of the country, by their official codes. */
export function regions(): RegionNode[] {
  const parts = (codes: Record<string, string>, head: string, below?: (code: string) => RegionNode[]): RegionNode[] => Object.entries(codes)
    .filter(([code]) => code.startsWith(head))
    .map(([code, name]) => ({ id: Number(code), name, ...below && { children: below(code) } }))
  // Codes nest by prefix: province 310000 takes the cities that start with 31, and city 310100 the
  // districts that start with 3101.
  return parts(areaList.province_list, '', province =>
    parts(areaList.city_list, province.slice(0, 2), city => parts(areaList.county_list, city.slice(0, 4))))
}
