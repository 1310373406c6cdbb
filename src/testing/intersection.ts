/** Page tests have no layout, so they trigger intersections by hand. */
const observers = new Set<FakeIntersectionObserver>()

class FakeIntersectionObserver {
  targets = new Set<Element>()
  constructor(readonly callback: (entries: Partial<IntersectionObserverEntry>[]) => void) { observers.add(this) }
  observe(target: Element) { this.targets.add(target) }
  unobserve(target: Element) { this.targets.delete(target) }
  disconnect() { observers.delete(this) }
}
Object.assign(globalThis, { IntersectionObserver: FakeIntersectionObserver })

export function scrollIntoView(target: Element) {
  // Loops over a copy, because a callback may disconnect its observer and create another: a Set's
  // own loop would also visit the one added meanwhile, and could report the same target twice.
  for (const observer of [...observers]) {
    if (observer.targets.has(target)) observer.callback([{ target, isIntersecting: true }])
  }
}
