/*
 * Builds the pieces that `newOrder` and `newChipOrder` share; each spreads them and adds its own
 * lines and saving.
 */
import { put } from '#blocks/form'
import { OrderChoices } from './orderChoices'
import type { OrderDraft, OrderPieces } from './orderForm'
import { OrderPhotos } from './orderPhotos'
import type { FormHandle } from './pieces'
import { WaitingContent } from './waitingContent'

/** What every order that is written now begins with, whatever its lines are. */
export function newPieces(form: FormHandle, draft?: OrderDraft, failure?: string) {
  // Comes first: `today` below needs the draft's `clockAhead`, and without a draft follows the
  // device's clock.
  const choices = new OrderChoices(form, { isNew: true }, draft?.known)
  return {
    choices,
    waiting: new WaitingContent(form, choices, failure),
    photos: new OrderPhotos([], (gps) => put('gps', gps)),
    fields: { orderDate: choices.today },
  } satisfies Partial<OrderPieces>
}
