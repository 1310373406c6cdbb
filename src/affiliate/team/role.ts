import { storage } from '@/kit/storage'

export const DISTRIBUTOR = { tag: '分销商', color: '#D7AB69' }
const ORDINARY = { tag: '普通用户', color: '#FF711D' }

export const roleOf = ({ is_distributor }: { is_distributor: number }) => is_distributor === 1 ? DISTRIBUTOR : ORDINARY

/** The merchant's own word for a distributor. Only the older pages' headers use it. */
export const distributorName = () => storage.get('distributor_name') || DISTRIBUTOR.tag
