// Many phones load a page again on the way back to it.
import { keepWithPage, keptWithPage, whenPutAway } from './pageHistory'

const PLACE = 'place'

/**
 * Keeps how far down the user is on the page, or in another `scroller` that stands there by then. What comes back leads
 * there again, as far as it reaches by then: to be called each time that it has grown. Whoever has begun to scroll stays
 * where they are.
 */
export function keptPlace(
  scroller: () => Element | null = () => document.scrollingElement,
): () => void {
  let place = keptWithPage<number>(PLACE) ?? 0
  whenPutAway(() => keepWithPage(PLACE, place || scroller()?.scrollTop))
  const stay = () => {
    place = 0
  }
  for (const type of ['pointerdown', 'wheel']) addEventListener(type, stay, { passive: true })
  return () => {
    const element = scroller()
    if (!place || !element) return
    element.scrollTop = place
    if (element.scrollTop >= place - 1) place = 0
  }
}
