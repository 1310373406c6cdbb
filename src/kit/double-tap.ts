/** A shopper needs this long to see what has changed and to mean it. Counted in looks, as a busy phone delays these like its taps. */
const PAUSE = 4
const LOOK_INTERVAL = 100
/** A late reply may still change the page until then. */
const WATCH_TIME = 150
/** The second tap of a double tap lies within a finger's width of the first, in px. */
const FINGER = 20

/** They take quick taps in a row, as long as they stay the same. Everything else takes one. */
const BUTTONS = 'a, button, [role=button]'
/** A refreshed list reuses its elements, so the same button may belong to another row. */
const ROWS = 'li, article, tr, .list-rows > *'

function lookAt(x: number, y: number) {
  const element = document.elementFromPoint(x, y)
  const button = element?.closest(BUTTONS)
  if (!button) return { element }
  const row = button.parentElement!.closest(ROWS)
  // A stepper changes its own row's figures.
  const isStepper = Boolean(button.closest('.stepper'))
  // Its texts, icons and states, but not its looks: a stepper's button may turn grey.
  const label = button.outerHTML.replace(/ (?:class|style)="[^"]*"/g, '') + (isStepper ? '' : row?.textContent)
  const hasCountdown = (row ?? button).querySelector('[role=timer]')
  return { element: button, row, isStepper, label: hasCountdown ? label.replace(/\d/g, '') : label }
}

type Sight = ReturnType<typeof lookAt>
const isSame = (a: Sight, b: Sight) => a.element === b.element && a.label === b.label
const isBackArrow = ({ element }: Sight) => element?.getAttribute('aria-label') === '返回'

/**
 * Drops a tap that was meant for what an earlier one at the same spot has just changed, such as the second tap of a double tap:
 * another control has come under the finger, or the same one has a new label. Quick taps on an unchanged button all count.
 */
export function guardDoubleTaps() {
  let tapped: Sight & { x: number, y: number } | undefined
  /** What lies there now, and how many looks ago it changed. */
  let seen: Sight
  let age = 0
  let timer: ReturnType<typeof setTimeout>
  /** Clicks without a finger come from keys, scripts and screen readers, and from a label to its field. */
  let isTap = false

  function look() {
    const now = lookAt(tapped!.x, tapped!.y)
    if (!isSame(now, seen)) age = Math.min(age, 0)
    seen = now
  }

  function watch() {
    clearTimeout(timer)
    timer = setTimeout(() => {
      age++
      look()
      if (age < WATCH_TIME) watch()
      else tapped = undefined
    }, LOOK_INTERVAL)
  }

  /** Going back several pages, the next arrow does what the last one did: only a double tap is dropped. */
  const isNextArrow = () => isBackArrow(seen) && isBackArrow(tapped!)

  function isMistaken(x: number, y: number) {
    if (!tapped || Math.hypot(x - tapped.x, y - tapped.y) > FINGER) return false
    look()
    // The cart's quantity turns into a stepper.
    const isOpenedStepper = seen.isStepper && seen.row && seen.row === tapped.row
    return age < (isNextArrow() ? PAUSE / 2 : PAUSE) && !isOpenedStepper && !(seen.label && isSame(seen, tapped))
  }

  addEventListener('pointerdown', () => { isTap = true }, true)
  // The finger scrolls, so other things come to lie there.
  addEventListener('pointercancel', () => {
    clearTimeout(timer)
    tapped = undefined
  }, true)
  addEventListener('click', (event) => {
    if (!isTap) return
    isTap = false
    const { clientX: x, clientY: y } = event
    if (isMistaken(x, y)) {
      event.stopImmediatePropagation()
      event.preventDefault()
      // Lengthens the pause, so a run of taps never reaches what has changed, even at two taps a second.
      if (!isNextArrow()) age = -2
    }
    else {
      seen = lookAt(x, y)
      tapped = { ...seen, x, y }
      age = 0
    }
    watch()
  }, true)
}
