// Corrects the register: pieces of a wrong product are moved to another, unknown ones are booked in.
import type { ReadingDraft } from '#blocks/reading'
import { readCleanLinen } from '#business/chips/checkIn'
import { readLines } from '#business/chips/reading'
import { render } from '#kit'
import { byId, initWindowReady, keepWithPage, keptWithPage } from '#runtime'

initWindowReady({
  plusReady() {
    const products = readCleanLinen({
      savesNothing: true,
      onChange() {
        render(readLines(products, { bookIn: {}, move: true }), byId('productNames'))
        // Nothing is lost with it, so nobody is asked who leaves; but 300 pieces aren't read again for a locked phone.
        keepWithPage('reading', products.draft)
      },
    })
    products.restore(keptWithPage<ReadingDraft>('reading'))
  },
})
