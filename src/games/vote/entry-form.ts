/*
 * Turns an entry into what the form edits and back, and finds the first thing that keeps it from
 * being sent. The server holds files as text with commas, the form as lists, so `toForm` and
 * `toFields` have to stay each other's reverse.
 */
import { firstProblem } from '@/common/utils/first-problem'
import type { EntryFields } from './api'
import { splitUrls } from './api'

/** An entry as it is edited: its files as lists. */
export function toForm(entry: Partial<EntryFields> = {}) {
  // Only these fields are taken over, so an entry's id and status do not reach the form.
  const { name = '', age = '', sex = '', nationality = '', phone = '', id_card = '', description = '', profile = '', artifact = '', artifact_video = '' } = entry
  return { name, age, sex, nationality, phone, id_card, description, profile: splitUrls(profile), artifact: splitUrls(artifact), artifact_video: artifact_video ? [artifact_video] : [] }
}
type EntryForm = ReturnType<typeof toForm>

export const toFields = (form: EntryForm): EntryFields => ({ ...form, profile: form.profile.join(), artifact: form.artifact.join(), artifact_video: form.artifact_video.join() })

/**
 * The order of the rows decides which message comes first. Presence stands before length: an empty
 * phone asks for one, ten digits ask for a correct one.
 */
export const entryProblem = (form: EntryForm) => firstProblem([
  [form.name.trim(), '请输入姓名'],
  [form.age.trim(), '请输入年龄'],
  [form.sex, '请输入性别'],
  [form.nationality.trim(), '请输入民族'],
  [form.phone, '请输入电话'],
  [form.phone.length === 11, '请输入正确的电话'],
  [form.id_card, '请输入身份证'],
  [[15, 18].includes(form.id_card.length), '请输入正确的身份证'],
  [form.profile.length, '请上传形象照'],
  [form.description.trim(), '请输入简介'],
  [form.artifact_video.length, '请上传作品视频'],
  [form.artifact.length, '请上传作品图片'],
])
