import type { Query } from '@/kit/route'
import { list, parse, text } from '@/shell/schema'
import type { PostForm } from './api'

export const MAX_PICTURES = 9

function readImages(json = '') {
  try { return parse(list(text), JSON.parse(json)) }
  catch { return [] }
}

/** The form's first values: those of the post that the query names, or none. */
export function formOf(query: Query): PostForm {
  const { images, title = '', content = '', category_id = '', location = '' } = query.id === undefined ? {} as Query : query
  return { images: readImages(images), title, content, category_id: Number.parseInt(category_id) || '', location }
}

/** What the post still lacks. */
export function problemOf({ images, title, content }: PostForm) {
  if (!images.length) return '请上传图片'
  if (!title) return '请填写标题'
  if (!content) return '请填写正文'
}
