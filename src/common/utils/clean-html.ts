/*
 * Turns stored HTML into a fragment that holds just the listed tags and attributes. Sanitizing
 * comes first and the page's own changes to images, paragraphs and spaces follow, so what they add
 * needs no place in the lists. `cleanHtml` does not unescape its input: markup stored in escaped
 * form has to go through `decodeMarkup` beforehand.
 */
import purifier from 'dompurify'

/** Formatting, tables, links and images. No scripts, forms or frames. */
const TAGS = ['a', 'abbr', 'article', 'aside', 'b', 'big', 'blockquote', 'br', 'caption', 'center', 'cite', 'code', 'col', 'colgroup', 'dd', 'del', 'div', 'dl', 'dt', 'em', 'figcaption', 'figure', 'font', 'footer', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'header', 'hr', 'i', 'img', 'ins', 'li', 'mark', 'ol', 'p', 'pre', 'q', 's', 'section', 'small', 'span', 'strong', 'sub', 'sup', 'table', 'tbody', 'td', 'tfoot', 'th', 'thead', 'tr', 'tt', 'u', 'ul']
/**
 * Without `class` here, stored markup can't pick up the page's styles; `paragraphClass` is set
 * after sanitizing.
 */
const ATTRIBUTES = ['align', 'alt', 'bgcolor', 'border', 'cellpadding', 'cellspacing', 'color', 'colspan', 'dir', 'face', 'height', 'href', 'rowspan', 'size', 'span', 'src', 'start', 'style', 'title', 'type', 'valign', 'width']

/**
 * The ampersand has to be replaced in the same pass as the others: in a pass of its own before
 * them, it would unescape doubly escaped text twice.
 */
const characters: Record<string, string> = { '&lt;': '<', '&gt;': '>', '&quot;': '"', '&#39;': '\'', '&amp;': '&' }

/** Unescapes HTML that was escaped once before it was stored. Entities inside it are left to the parser. */
export const decodeMarkup = (text: string) => text.replace(/&(?:lt|gt|quot|#39|amp);/g, entity => characters[entity])

/** The characters that preserve runs of spaces. */
export const spaces = { nbsp: '\u00A0', ensp: '\u2002' }

export function cleanHtml(html: string, imageStyle: string, space?: keyof typeof spaces, paragraphClass?: string): DocumentFragment {
  const content = purifier.sanitize(html, { ALLOWED_TAGS: TAGS, ALLOWED_ATTR: ATTRIBUTES, ALLOW_DATA_ATTR: false, ALLOW_ARIA_ATTR: false, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment()
  for (const image of content.querySelectorAll('img')) {
    // Replaces the whole inline style, including any width or position that came with the image.
    image.style.cssText = imageStyle
    image.alt ||= ''
    image.loading = 'lazy'
    // Marks an image that came without a `height` attribute.
    image.toggleAttribute('data-estimated', !image.hasAttribute('height'))
    image.closest('p')?.toggleAttribute('data-has-picture', true)
  }
  for (const paragraph of paragraphClass ? content.querySelectorAll('p') : []) {
    paragraph.removeAttribute('style')
    paragraph.className = paragraphClass!
  }
  if (space) {
    const texts = document.createNodeIterator(content, NodeFilter.SHOW_TEXT)
    // Works on one text node at a time, so two spaces divided by a tag are not a run.
    for (let text = texts.nextNode(); text; text = texts.nextNode()) text.nodeValue = text.nodeValue!.replace(/ {2,}/g, run => spaces[space].repeat(run.length))
  }
  return content
}
