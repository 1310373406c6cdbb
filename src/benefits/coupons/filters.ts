/*
 * Holds the filter choices of the coupon list and translates them into request parameters. The
 * picker works with the option values, the server with words, and `filterParams` stands between
 * them.
 */
import type { CouponFilterParams } from '../api'

/**
 * One set of values serves three filters, so a number has meaning only together with its filter's
 * name: 2 is a coupon type, a state or a sort order.
 */
type Value = '' | 1 | 2 | 3
export type FilterName = 'type' | 'state' | 'sort'
export type Filters = Record<FilterName, Value>

export const FILTERS: Record<FilterName, { label: string, options: { label: string, value: Value }[] }> = {
  type: { label: '类型', options: [{ label: '全部类型', value: '' }, { label: '限制商品', value: 2 }, { label: '限制分类', value: 3 }, { label: '通用类型', value: 1 }] },
  state: { label: '状态', options: [{ label: '全部状态', value: 1 }, { label: '新到', value: 2 }, { label: '即将过期', value: 3 }] },
  sort: { label: '优惠力度', options: [{ label: '默认排序', value: 1 }, { label: '从高到低', value: 2 }, { label: '从低到高', value: 3 }] },
}

/**
 * Both 1 and the empty value of `state` and `sort` are sent as an empty string; state 3 with sort
 * 2 gives "overdue" and "desc".
 */
export const filterParams = ({ type, state, sort }: Filters): CouponFilterParams => ({
  type,
  time_state: state === 2 ? 'new' : state === 3 ? 'overdue' : '',
  order: sort === 2 ? 'desc' : sort === 3 ? 'asc' : '',
})

/** Each filter's first option leaves the list as it is. */
export const isActive = (filters: Filters, name: FilterName) => filters[name] !== '' && filters[name] !== FILTERS[name].options[0].value
