// What lies over the page: one stack, so that the back key, Escape and the keyboard focus meet the top one.

interface Layer {
  element: HTMLElement
  dismiss: () => void
}

const layers: Layer[] = []
let onOpen: (element: HTMLElement) => void = () => {}
const focusable = 'button, input:not([type=hidden]), select, textarea, a[href], [tabindex="0"]'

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
    document.documentElement.classList.add('covered')
  }
  layers.push(layer)
  element.tabIndex = -1
  document.body.append(element)
  const first = element.querySelector<HTMLElement>('[data-focus]') ?? element
  first.focus({ preventScroll: true })
  onOpen(element)

  return () => {
    const place = layers.indexOf(layer)
    if (place < 0) return
    layers.splice(place, 1)
    element.remove()
    if (!layers.length) {
      document.removeEventListener('keydown', onKey)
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
