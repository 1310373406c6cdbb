/**
 * Newer built-ins that the app and its packages may use although the oldest supported web views lack them.
 * Keep in step with `lib` in tsconfig.json and POLYFILLED in scripts/browser-support/script.js.
 */
function provide(target: object, methods: object) {
  for (const [name, value] of Object.entries(methods)) {
    if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true })
  }
}

type Predicate = (item: unknown, index: number, list: unknown[]) => unknown

function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index]
}

function findLastIndex(this: unknown[], matches: Predicate) {
  let index = this.length - 1
  while (index >= 0 && !matches(this[index], index, this)) index--
  return index
}

provide(Object, { hasOwn: (target: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(target, key) })
provide(String.prototype, { at })
provide(Array.prototype, {
  at,
  findLastIndex,
  findLast(this: unknown[], matches: Predicate) { return this[findLastIndex.call(this, matches)] },
  toReversed(this: unknown[]) { return [...this].reverse() },
  toSorted(this: unknown[], compare?: (a: unknown, b: unknown) => number) { return [...this].sort(compare) },
  toSpliced(this: unknown[], ...change: [start: number, count: number]) {
    const copy = [...this]
    copy.splice(...change)
    return copy
  },
  with(this: unknown[], index: number, item: unknown) { return Object.assign([...this], { [index < 0 ? this.length + index : index]: item }) },
})

// Hides the element from screen readers; base.css stops taps on it.
if (!Object.hasOwn(HTMLElement.prototype, 'inert')) {
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) { return this.hasAttribute('inert') },
    set(this: HTMLElement, isInert: unknown) {
      this.toggleAttribute('inert', Boolean(isInert))
      if (isInert) this.setAttribute('aria-hidden', 'true')
      else this.removeAttribute('aria-hidden')
    },
  })
}
