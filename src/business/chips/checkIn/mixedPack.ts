// A pack that may hold several products: the server makes a pack of each.

import { isKnown, ProductReader, readLines } from '#business/chips/reading'
import { t } from '#runtime'
import { findPosition } from '#runtime/services'
import type { Pack, PackEvents } from './checkIn'

const text = (key: string) => t(`addWorkCheckOrderByBleNew.${key}`)

/** How clean linen is read, also where nothing is checked in. */
export const readCleanLinen = (on: PackEvents): ProductReader =>
  new ProductReader('reader', {
    ...on,
    noProducts: text('msgNoTag'),
    failure: t('chips.msgNetworkError'),
    warn: ({ notStorageQty, lines }) => {
      if (!(notStorageQty > 0)) return []
      // Only pieces without a product can be booked in here.
      return [text(lines.every(isKnown) ? 'msgNotStored' : 'msgTagNotIn')]
    },
  })

export class MixedPack implements Pack {
  readonly products: ProductReader
  readonly saved = t('common.msgSaveSuccess')
  private gps = ''

  constructor(on: PackEvents) {
    this.products = readCleanLinen(on)
    findPosition((gps) => {
      this.gps = gps
    })
  }

  /** Pieces that turn up in the laundry unbooked are shared linen. */
  view = () => readLines(this.products, { bookIn: { workType: 0 } })

  get fault(): string | undefined {
    return this.products.read?.lines.some(isKnown) ? undefined : text('msgNoTag')
  }

  get question(): string | undefined {
    const { codes = [], lines = [] } = this.products.read ?? {}
    return lines.length === 1 && codes.length % 10 ? text('msgNotStandard') : undefined
  }

  get request() {
    const { codes = [], lines = [] } = this.products.read ?? {}
    const data = {
      chipIds: codes.join(),
      productIds: lines.map(({ comProductId }) => comProductId).join(),
      gps: this.gps,
      devList: this.products.reader.deviceName || text('optDevice'),
    }
    return { url: '/washing/workCheckOrder/ajax/saveWorkCheckOrderNew', data }
  }
}
