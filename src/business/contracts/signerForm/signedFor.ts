// What is signed for stands on another screen, or in the document. It may change while the signer is being entered.
import { type Basis, newsBetween } from '#blocks/decision'
import { type Field, part } from '#blocks/recordScreen'
import { nothing } from '#kit'
import { acceptNews } from '#runtime'
import type { SignerEntry } from './entry'

/** `now` gives it as it was loaded last. */
export function signedForPart(now: () => Basis): Field<SignerEntry> {
  let seen: Basis | undefined
  return part({
    view: () => nothing,
    get news() {
      return newsBetween(seen, now())
    },
    take(how) {
      // The form doesn't show it: whoever comes back to a form that was loaded again hasn't been told yet.
      if (!seen || how === acceptNews) seen = now()
    },
  })
}
