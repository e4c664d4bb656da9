// What is signed for stands on another screen, or in the document. It may change while the signer is being entered.
import { newsBetween, type Seen } from '#blocks/decision'
import { type Field, part } from '#blocks/recordScreen'
import { html } from '#kit'
import { acceptNews, fact, keepWithPage, keptWithPage } from '#runtime'
import type { SignerEntry } from './entry'

const SEEN = 'signedFor'

interface Around {
  /** As it was loaded last. */
  now: () => Seen
  /** An earlier try got no answer: it may have made the progress. */
  wasTried: () => boolean
  /** Runs when the user is told of something else than they have signed for. */
  changed: () => void
}

export function signedForPart({ now, wasTried, changed }: Around): Field<SignerEntry> {
  // The form shows nothing of the content: whoever comes back to a page that was loaded again hasn't been told yet.
  let seen = keptWithPage<Seen>(SEEN)
  const changes = () => [
    ...newsBetween(seen?.content, now().content),
    ...(wasTried() ? [] : newsBetween(seen?.progress, now().progress)),
  ]
  return part({
    view: () =>
      html`${now().progress?.map(([label, value]) => html`<p class="party">${fact(label, String(value))}</p>`)}`,
    get news() {
      return changes()
    },
    take(how) {
      if (seen && how !== acceptNews) return
      if (seen && changes().length) changed()
      seen = now()
      keepWithPage(SEEN, seen)
    },
  })
}
