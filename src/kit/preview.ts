import { shallowRef } from 'vue'

/** The pictures on the full screen; the phone's back takes them away. */
export const preview = shallowRef<{ pictures: string[], index: number }>()

export function previewPictures(pictures: string | string[], index = 0) {
  preview.value = { pictures: [pictures].flat(), index }
}
export const closePreview = () => { preview.value = undefined }
