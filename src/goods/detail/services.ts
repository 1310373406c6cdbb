import type { GoodsDetail } from '../api'

export interface Service { name: string, text: string }

/** The service promises of a goods; exclusions come first. */
export const servicesOf = ({ free_shipping, labels }: GoodsDetail): Service[] => [
  ...free_shipping ? [{ name: '商品不包邮', text: '商品不包邮' }] : [],
  ...labels.map(label => ({ name: label.label_name, text: label.label_content })),
]
