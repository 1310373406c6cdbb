import { shallowRef } from 'vue'

/** The full-screen picture preview; the back key closes it. */
export const preview = shallowRef<{ pictures: string[], index: number }>()

export function previewPictures(pictures: string | string[], index = 0) {
  preview.value = { pictures: [pictures].flat(), index }
}
export const closePreview = () => { preview.value = undefined }
