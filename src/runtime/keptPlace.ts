// Many phones load a page again on the way back to it.
import { keepWithPage, keptWithPage, whenPutAway } from './wayBack'

const PLACE = 'place'

/**
 * Keeps how far down the user is. What comes back leads there again, as far as the page reaches by then: to be called each
 * time that it has grown. Whoever has begun to scroll stays where they are.
 */
export function keptPlace(): () => void {
  let place = keptWithPage<number>(PLACE) ?? 0
  whenPutAway(() => keepWithPage(PLACE, place || scrollY))
  const stay = () => {
    place = 0
  }
  for (const type of ['pointerdown', 'wheel']) addEventListener(type, stay, { passive: true })
  return () => {
    if (!place) return
    scrollTo(0, place)
    if (scrollY >= place - 1) place = 0
  }
}
