import { decodeMarkup } from '@/common/utils/clean-html'

/** Decodes the rules, and drops the padding and inline styles that the merchant's editor made for a wide screen. */
export const tidyRules = (html: string) => decodeMarkup(html).replace(/&nbsp;|\bstyle\s*=\s*(?:"[^"]*"|'[^']*')|<br\s*\/>/gi, '')
