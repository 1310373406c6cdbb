/** The default tab bar's icons: outlined, and filled with the theme's colour when current. One stroke, one grid. */
const shapes = {
  home: '<path class="f" d="M5 11.5 12 5l7 6.5V19a1.5 1.5 0 0 1-1.5 1.5h-11A1.5 1.5 0 0 1 5 19z"/><path d="M3 12.5 12 4l9 8.5"/><path class="i" d="M9.5 20.5v-5h5v5"/>',
  category: '<rect class="f" x="4" y="4" width="7" height="7" rx="2"/><rect class="f" x="13" y="13" width="7" height="7" rx="2"/><rect class="f" x="4" y="13" width="7" height="7" rx="2"/><circle cx="16.5" cy="7.5" r="3.5"/>',
  cart: '<path d="M2.5 4h2l.9 3"/><path class="f" d="M5.4 7H21l-1.8 7.2a1.5 1.5 0 0 1-1.5 1.1H8.6a1.5 1.5 0 0 1-1.5-1.2z"/><circle cx="9" cy="19.3" r="1.4"/><circle cx="17" cy="19.3" r="1.4"/>',
  user: '<circle class="f" cx="12" cy="8" r="4"/><path class="f" d="M4.5 20.5c.6-4 3.6-6 7.5-6s6.9 2 7.5 6z"/>',
}

/**
 * Without a colour the style is empty and the shapes inherit the root's `fill="none"`, which
 * leaves a grey outline. With one, the stroke takes that colour and class `f` is filled with it.
 */
export function tabIcon(name: keyof typeof shapes, color?: string) {
  // White for class `i` keeps the doorway of `home` visible on the filled house.
  const style = color ? `.f{fill:${color}}.i{stroke:#fff}` : ''
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="${color ?? '#8A8A8A'}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"><style>${style}</style>${shapes[name]}</svg>`
  // A bare `#`, as in the colours, would start a URL fragment and cut the image short, hence the
  // encoding.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
