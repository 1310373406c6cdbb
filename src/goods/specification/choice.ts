import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { SpecGroup, SpecItem } from '../api'

/** The chosen item's id for each group, in order; undefined where nothing is chosen. */
export type Choice = (Id | undefined)[]

export const specSku = (choice: Choice) => choice.join('_')

export const chosenItems = (groups: SpecGroup[], choice: Choice): (SpecItem | undefined)[] =>
  groups.map((group, i) => group.list.find(item => sameId(item.id, choice[i])))

/** The unchosen group to name: the next one down, else one that was skipped. */
export function missingGroup(groups: SpecGroup[], choice: Choice): SpecGroup | undefined {
  const isOpen = (_: SpecGroup, i: number) => choice[i] === undefined
  return groups[groups.findLastIndex((group, i) => !isOpen(group, i)) + 1] ?? groups.findLast(isOpen)
}

/** An unknown id leaves only its own group unchosen. */
export function choiceFromSku(groups: SpecGroup[], spec_sku: string): Choice {
  const ids = spec_sku.split('_')
  return groups.map((group, i) => group.list.find(item => sameId(item.id, ids[i]))?.id)
}

/** From the readable form that lines of carts and orders carry: "颜色:白;尺码:M". */
export function choiceFromName(groups: SpecGroup[], spec_sku_name: string): Choice {
  const pairs = spec_sku_name.split(';').map((pair) => {
    const colon = pair.indexOf(':')
    return [pair.slice(0, colon), pair.slice(colon + 1)]
  })
  return groups.map((group) => {
    const name = pairs.find(([spec_name]) => spec_name === group.spec_name)?.[1]
    return group.list.find(item => item.spec_item_name === name)?.id
  })
}

/** What is chosen, as pairs of names: ["颜色", "白"]. */
export const chosenNames = (groups: SpecGroup[], choice: Choice) =>
  chosenItems(groups, choice).flatMap((item, i): [string, string][] => item ? [[groups[i].spec_name, item.spec_item_name]] : [])

export const specSkuName = (groups: SpecGroup[], choice: Choice) => chosenNames(groups, choice).map(pair => pair.join(':')).join(';')
