import { areaList } from '@vant/area-data'
import type { RegionNode } from '@/common/api/regions'

/** Province, city, district. */
export type Region = [RegionNode, RegionNode, RegionNode]

const [cities, districts] = [areaList.city_list, areaList.county_list].map(names => Object.entries(names))
const below = (places: [string, string][], start: string) => places.filter(([code]) => code.startsWith(start))

export const regionTree: RegionNode[] = Object.entries(areaList.province_list).map(([code, name]) => ({
  id: Number(code),
  name,
  children: below(cities, code.slice(0, 2)).map(([code, name]) => ({
    id: Number(code),
    name,
    children: below(districts, code.slice(0, 4)).map(([code, name]) => ({ id: Number(code), name })),
  })),
}))

/** By three ids, or by a path of them joined by "_". */
export function findRegion(path: unknown): Region | undefined {
  const ids = (Array.isArray(path) ? path : String(path ?? '').split('_')).map(Number)
  const province = regionTree.find(node => node.id === ids[0])
  const city = province?.children?.find(node => node.id === ids[1])
  const district = city?.children?.find(node => node.id === ids[2])
  return district && [province!, city!, district]
}
export const pathOf = (region: Region) => region.map(node => node.id).join('_')

const withoutSuffix = (name: string) => name.replace(/(?:[省市区县]|自治州|特别行政区|(?:维吾尔|回族|壮族)?自治区)$/, '')
/** The form in which a text names a place: in full or without its suffix. Empty if it doesn't. */
const spelling = (text: string, { name }: RegionNode) => [name, withoutSuffix(name)].find(form => form.length > 1 && text.includes(form)) ?? ''

/** Parses a pasted "张三13800138000上海市浦东新区世纪大道100号", in any order. Undefined if no district is named. */
export function recognise(pasted: string) {
  const phone = pasted.match(/1\d{10}/)?.[0] ?? ''
  const text = pasted.replace(phone, ' ')
  let best: { region: Region, names: string[], length: number } | undefined
  for (const province of regionTree) {
    for (const city of province.children!) {
      const above = [province, city].map(node => spelling(text, node))
      if (!above.join('')) continue
      for (const district of city.children!) {
        const name = spelling(text.slice(Math.max(...above.map(name => text.indexOf(name)))), district)
        const names = [...above, name].filter(Boolean)
        const length = names.join('').length
        if (name && length > (best?.length ?? 0)) best = { region: [province, city, district], names, length }
      }
    }
  }
  if (!best) return undefined
  const start = Math.min(...best.names.map(name => text.indexOf(name)))
  const before = text.slice(0, start).match(/[\u4E00-\u9FA5]{2,4}/)?.[0]
  const rest = text.slice(text.lastIndexOf(best.names.at(-1)!) + best.names.at(-1)!.length).trim()
  // A name after the address follows the house number or a space.
  const [, street = rest, after = ''] = before ? [] : rest.match(/^(.*[\d号室楼层座栋])\s*([\u4E00-\u9FA5]{2,4})$/) ?? []
  return { person: before ?? after, phone, region: best.region, street }
}
