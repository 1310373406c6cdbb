/** Characters that couriers' systems reject. Letters, digits, "-", "_", "+" and "%" stay. */
const UNWANTED = /[!"#$&'()*,./:;<=>?@[\]^`{|}~—‘“”…、。【】！（），：；？￥\s]/g

export const cleanName = (name: string) => name.replace(UNWANTED, '')

export const LABELS = { 1: '公司', 2: '家', 3: '学校' } as const
export const MAX_STREET = 50
