import { HOME_PAGE } from '#demo/core/decoration'
import { openApp } from './open-app'

/** Opens a home page, or a micro page, that has this one block. */
export function showBlock(component_name: string, component_data: object, { micro = false, ...options }: Parameters<typeof openApp>[1] & { micro?: boolean } = {}) {
  return openApp(({ decoration }) => {
    if (micro) return decoration.addMicroPage('专题', [{ component_name, component_data }]).url
    decoration.removeBlocks(block => block.template_view_id === HOME_PAGE)
    decoration.addBlock({ component_name, component_data })
    return '/pages/index/index'
  }, options)
}
