const DOUBLE_TAP = 400
/** The second tap may be a finger's width away, so nine points that lie this far apart are compared, in px. */
const STEP = 14
/** A finger that moves further than this swipes, in px. */
const SWIPE = 10

const CONTROLS = 'a, button, input, select, textarea, label, video, [role=button], [role=switch]'
/** A refreshed list reuses its elements, so the same button may belong to another row. */
const ROWS = 'li, article, tr, .list-rows > *'

interface Spot {
  x: number
  y: number
  element?: Element | null
  /** Undefined for what is no control: text, a picture, the background. */
  label?: string
}

function spotAt(x: number, y: number, target = document.elementFromPoint(x, y)): Spot {
  const control = target?.closest(CONTROLS)
  if (!control) return { x, y, element: target }
  // A stepper changes its own row's figures.
  const row = control.closest('.stepper') ? null : control.parentElement!.closest(ROWS)
  // Its texts, icons and states, but not its looks: a stepper's button may turn grey.
  const label = `${control.matches(':checked')} ${control.outerHTML.replace(/ (?:class|style)="[^"]*"/g, '')} ${row?.textContent}`
  return { x, y, element: control, label }
}

/** Compares mostly by boxes: looking up what lies at a point takes long on a large page. */
function spotsAround(centre: Spot): Spot[] {
  const isWhole = centre.label || !centre.element?.childElementCount
  const box = isWhole ? centre.element?.getBoundingClientRect() : undefined
  const steps = [-STEP, 0, STEP]
  return steps.flatMap(dy => steps.map((dx) => {
    const [x, y] = [centre.x + dx, centre.y + dy]
    const isSame = (!dx && !dy) || (box && x > box.left && x < box.right && y > box.top && y < box.bottom)
    return isSame ? { ...centre, x, y } : spotAt(x, y)
  }))
}

/**
 * Drops the second tap of a double tap if it was meant for what the first one has changed: another control has come under the
 * finger, or the same one has a new label. Quick taps on an unchanged control all count, and so do taps elsewhere, swipes, keys and scripts.
 */
export function guardDoubleTaps() {
  /** What lay around the last tap before it took effect. */
  let before: Spot[] = []
  let tapped: Spot['element']
  /** Counted from when the tap's effect is on the page: a busy phone takes its time, and queues further taps. */
  let endsAt = 0
  /** What the finger went down on, until its click. */
  let pressed: Spot | undefined
  let isDropped = false
  /** The events that began the dropped tap. */
  let withheld: Event[] = []

  function isMistaken({ clientX: x, clientY: y, target, type, timeStamp }: MouseEvent) {
    const was = timeStamp < endsAt && before.find(spot => Math.abs(spot.x - x) <= STEP / 2 && Math.abs(spot.y - y) <= STEP / 2)
    if (!was) return false
    const is = spotAt(x, y, target as Element)
    // A text or picture takes one tap only: what that changes may show elsewhere, such as a tick beside it.
    return was.element !== is.element || was.label !== is.label || (type === 'click' && !is.label && is.element === tapped)
  }

  function press(event: MouseEvent) {
    isDropped = isMistaken(event)
    withheld = []
    // Already now: by the time of its click, a checkbox has changed.
    pressed = spotAt(event.clientX, event.clientY, event.target as Element)
  }

  function click(event: MouseEvent) {
    // The click on a label is followed by one on its field.
    if (!pressed) return
    // A late reply may have come since the finger went down. A checkbox has been ticked by this very click.
    isDropped ||= !(event.target instanceof HTMLInputElement) && isMistaken(event)
    if (!isDropped) {
      before = spotsAround(pressed)
      tapped = pressed.element
    }
    pressed = undefined
    // A dropped tap counts too, so a run of taps never reaches what has changed.
    endsAt = Infinity
    setTimeout(() => { endsAt = performance.now() + DOUBLE_TAP })
  }

  /** A swipe is no second tap: its target gets the withheld events after all. A wheel can't turn and a card can't be scratched without them. */
  function move({ clientX, clientY }: PointerEvent) {
    if (!withheld.length || Math.hypot(clientX - pressed!.x, clientY - pressed!.y) < SWIPE) return
    isDropped = false
    for (const event of withheld) event.target!.dispatchEvent(event)
    withheld = []
  }

  function guard(event: Event) {
    if (withheld.includes(event)) return
    if (event.type === 'pointerdown' && (event as PointerEvent).isPrimary) press(event as PointerEvent)
    if (event.type === 'pointerup') withheld = []
    if (event.type === 'click') {
      // Sent by a key or a script.
      if (!(event as MouseEvent).detail) return
      click(event as MouseEvent)
    }
    if (!isDropped) return
    if (event.type === 'pointerdown' || event.type === 'touchstart') withheld.push(event)
    event.stopImmediatePropagation()
    // Scrolling may still start here.
    if (!event.type.startsWith('touch')) event.preventDefault()
  }
  addEventListener('pointermove', move, { capture: true, passive: true })
  for (const type of ['pointerdown', 'pointerup', 'touchstart', 'touchend', 'mousedown', 'mouseup', 'click'])
    addEventListener(type, guard, { capture: true, passive: type.startsWith('touch') })
}
