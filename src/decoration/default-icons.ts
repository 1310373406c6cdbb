/** Default icons for blocks where the merchant chose none. */
const shapes = {
  notice: '<path d="M4 10v4h3l6 4.5V5.5L7 10z"/><path d="M16.5 9.2a4 4 0 0 1 0 5.6M19 6.8a7.4 7.4 0 0 1 0 10.4"/>',
  bargain: '<path d="M12.8 3.5h6.2a1.5 1.5 0 0 1 1.5 1.5v6.2L12 19.7a1.8 1.8 0 0 1-2.6 0l-5.1-5.1a1.8 1.8 0 0 1 0-2.6z"/><circle cx="16.3" cy="7.7" r="1.3"/><path d="m9.5 10.8 3.7 3.7"/>',
  gift: '<path d="M4 8.5h16v4H4zM5.5 12.5h13v7.5h-13zM12 8.5V20"/><path d="M12 8.5C9 8.5 7 7.5 7 5.7 7 3 11 3.2 12 8.5c1-5.3 5-5.5 5-2.8 0 1.8-2 2.8-5 2.8z"/>',
}

/**
 * The drawing travels inside the address itself, so a default icon needs no request and fits any
 * field that takes a picture's address.
 */
export function icon(name: keyof typeof shapes) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="#f5533d" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">${shapes[name]}</svg>`
  // Encoding is needed because a bare # would start a fragment and cut the drawing off at its
  // stroke colour.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
