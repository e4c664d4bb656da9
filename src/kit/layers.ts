// What lies over the page: one stack, so that the back key, Escape and the keyboard focus meet the top one.

interface Layer {
  element: HTMLElement
  dismiss: () => void
}

const layers: Layer[] = []
let onOpen: (element: HTMLElement) => void = () => {}
const focusable =
  'button, input:not([type=hidden]), select, textarea, a[href], iframe, [tabindex="0"]'

/** Milliseconds in which the second tap of one finger comes. What opens is deaf for as long, by its style. */
export const SECOND_TAP = 250
let lastTap: MouseEvent | undefined
const noteTap = (event: MouseEvent) => {
  lastTap = event
}

/** Takes a layer away. A second tap of the finger that closed it must not press what was beneath. */
function takeAway(element: HTMLElement): void {
  const tap = lastTap && performance.now() - lastTap.timeStamp < SECOND_TAP && lastTap
  // Within a frame people tap unheard.
  if (!tap && !element.querySelector('iframe')) return element.remove()
  const cover = document.createElement('div')
  cover.className = 'layer-cover'
  // Everywhere else the next tap counts.
  if (tap) cover.style.clipPath = `circle(40px at ${tap.clientX}px ${tap.clientY}px)`
  element.replaceWith(cover)
  setTimeout(() => cover.remove(), SECOND_TAP)
}

/** Tells of each layer that is opened. */
export function watchLayers(handler: typeof onOpen): void {
  onOpen = handler
}

/**
 * Lays an element over the page and moves the focus into it. `dismiss` is what the back key and Escape do.
 * Answers a function that takes the element away and gives the focus back.
 */
export function openLayer(element: HTMLElement, dismiss: () => void): () => void {
  const layer = { element, dismiss }
  const before = document.activeElement
  if (!layers.length) {
    document.addEventListener('keydown', onKey)
    document.addEventListener('click', noteTap, true)
    document.documentElement.classList.add('covered')
  }
  layers.push(layer)
  element.tabIndex = -1
  document.body.append(element)
  const takeFocus = () => {
    const isTop = layers[layers.length - 1] === layer
    if (isTop && !element.contains(document.activeElement)) element.focus({ preventScroll: true })
  }
  const field = element.querySelector<HTMLElement>('[data-focus]')
  // Keyboards of phones come up only while the tap is under way.
  if (field) field.focus({ preventScroll: true })
  // Once it is seen: a slow phone would otherwise lay the page out twice before.
  else requestAnimationFrame(() => setTimeout(takeFocus))
  onOpen(element)

  return () => {
    const place = layers.indexOf(layer)
    if (place < 0) return
    layers.splice(place, 1)
    takeAway(element)
    if (!layers.length) {
      document.removeEventListener('keydown', onKey)
      document.removeEventListener('click', noteTap, true)
      document.documentElement.classList.remove('covered')
    }
    // What was opened above it meanwhile keeps the focus.
    if (place === layers.length && before instanceof HTMLElement) {
      before.focus({ preventScroll: true })
    }
  }
}

/** What the device's back key asks first: true when there was something open over the page to leave. */
export function closeTop(): boolean {
  const top = layers[layers.length - 1]
  top?.dismiss()
  return !!top
}

function onKey(event: KeyboardEvent) {
  // It takes back what an input method offers, and nothing else.
  if (event.isComposing) return
  if (event.key === 'Escape') {
    event.preventDefault()
    closeTop()
  } else if (event.key === 'Tab') {
    keepInside(event, layers[layers.length - 1]!.element)
  }
}

function keepInside(event: KeyboardEvent, element: HTMLElement) {
  const stops = [...element.querySelectorAll<HTMLElement>(focusable)].filter(
    (stop) => stop.offsetParent && !stop.matches(':disabled'),
  )
  const [from, to] = event.shiftKey
    ? [stops[0], stops[stops.length - 1]]
    : [stops[stops.length - 1], stops[0]]
  const active = document.activeElement
  if (active && active !== from && active !== element && element.contains(active)) return
  event.preventDefault()
  to?.focus()
}
