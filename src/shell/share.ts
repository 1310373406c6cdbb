import type { QueryInput } from '@/kit/route'
import { formatQuery } from '@/kit/route'
import { copyText } from '@/kit/services/clipboard'
import { shareLink } from '@/kit/services/share'
import { toast } from '@/kit/toast'
import { config } from './config'

/** What a friend receives. Give it to `H5Navigation` for a share button in the bar, or to `share` from a button of the page. */
export interface ShareContent {
  title: string
  /** A line that goes with the link; by default the title. */
  text?: string
  /** By default the home page, which forwards shared links by their query. */
  path?: string
  query: QueryInput
}

const urlOf = ({ path = '/pages/index/index', query }: ShareContent) => `${config.webUrl}#${path}${formatQuery(query)}`

export async function copyShareLink(content: ShareContent) {
  const copied = await copyText(urlOf(content))
  if (copied.ok) toast('复制链接成功')
  return copied.ok
}

/** Opens the phone's share sheet, or copies the link where there is none. False if the shopper cancelled. */
export async function share(content: ShareContent) {
  const shared = await shareLink({ title: content.title, text: content.text ?? content.title, url: urlOf(content) })
  return shared.ok || (shared.reason === 'unavailable' && copyShareLink(content))
}
