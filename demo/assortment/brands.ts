/*
 * Holds the brands and splits their display names into a Chinese and a Latin part, for goods names
 * and logos. Each name needs at least one Chinese character, or `chinesePart` throws.
 */
import type { OriginName } from './categories'

/** Name, country and brand colour. */
export const brands = {
  véga: ['VÉGA 维嘉', '法国', 330],
  aurelle: ['AURELLE 欧蕊', '法国', 28],
  lumea: ['LUMÉA 露美雅', '法国', 48],
  hoshino: ['星野 HOSHINO', '日本', 205],
  kirana: ['绮罗 KIRANA', '日本', 350],
  seorin: ['SEORIN 瑞林', '韩国', 345],
  nordlys: ['NORDLYS 北境', '丹麦', 190],
  edelhof: ['EDELHOF 雪绒庄园', '瑞士', 100],
  albion: ['ALBION & PERRY 白岩', '英国', 220],
  tasman: ['TASMAN 塔斯曼', '新西兰', 150],
  southcape: ['SOUTH CAPE 南角', '澳大利亚', 38],
  bellevie: ['BELLEVIE 贝乐维', '荷兰', 200],
  chronis: ['CHRONIS 科朗', '瑞士', 215],
  solaro: ['SOLARO 索拉罗', '意大利', 20],
  montclar: ['MONTCLAR 蒙克拉', '法国', 350],
  andesol: ['ANDESOL 安第斯之光', '智利', 5],
  glenmar: ['GLENMAR 格兰玛', '英国', 32],
  sonora: ['SONORA 声诺', '德国', 230],
  chocolat: ['MAISON NOIR 黑屋', '比利时', 22],
  oliveto: ['OLIVETO 橄榄之丘', '意大利', 75],
  siamtara: ['SIAM TARA 暹罗星', '泰国', 45],
  northpeak: ['NORTHPEAK 北峰', '美国', 210],
  lanqiao: ['岚桥优选', '中国', 350],
} as const satisfies Record<string, [name: string, origin: OriginName, hue: number]>
/**
 * Goods refer to brands by these keys, so a misspelt one fails to compile.
 */
export type BrandKey = keyof typeof brands

const CHINESE = /[\u4E00-\u9FA5]+/
export const chinesePart = (name: string) => name.match(CHINESE)![0]
export const chineseName = (brand: BrandKey) => chinesePart(brands[brand][0])
/**
 * "ALBION & PERRY 白岩" gives "ALBION & PERRY". "岚桥优选" leaves nothing once its Chinese is removed,
 * so its key is used: "LANQIAO".
 */
export const latinName = (brand: BrandKey) => brands[brand][0].replace(CHINESE, '').trim() || brand.toUpperCase()
