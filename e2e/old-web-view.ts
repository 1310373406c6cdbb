import { children, compatData, isMissing } from '../scripts/browser-support/data.js'
import type { Platform } from './phone-plugins'

/** A script that deletes every built-in which the platform's oldest supported web view lacks, and an option that it rejects. */
export function removeNewerBuiltIns(platform: Platform) {
  const { api, javascript } = compatData()
  const lacks = (feature: Parameters<typeof isMissing>[0]) => isMissing(feature, { platforms: [platform] })
  const missing = [...children(api), ...children(javascript.builtins)].flatMap(([type, feature]) => lacks(feature)
    ? [[type]]
    : children(feature).filter(([, member]) => lacks(member)).flatMap(([name]) => pathsOf(type, name)))
  return `
    for (const path of ${JSON.stringify(missing)}) {
      const name = path.pop();
      const owner = path.reduce((owner, key) => owner?.[key], window);
      if (owner) Reflect.deleteProperty(owner, name);
    }
    if (${lacks(api.createImageBitmap.options_imageOrientation_parameter['from-image'])}) {
      const { createImageBitmap } = window;
      window.createImageBitmap = async (...options) => {
        if (options.some(option => option?.imageOrientation === 'from-image')) throw new TypeError("'from-image' is not a valid enum value");
        return createImageBitmap(...options);
      };
    }`
}

/** MDN marks static members of web APIs, but not those of the language's own types. */
function pathsOf(type: string, name: string) {
  // Playwright's locators need it.
  if (name === 'checkVisibility') return []
  if (type === 'Window') return [[name]]
  return name.endsWith('_static') ? [[type, name.replace('_static', '')]] : [[type, name], [type, 'prototype', name]]
}
