// A pack of one product, as the older addresses check it in.

import { OneProduct, ProductReader, warnOfOneProduct } from '#business/chips/reading'
import { t } from '#runtime'
import type { Pack, PackEvents } from './checkIn'
import type { Desk } from './desk'

const text = (key: string) => t(`chips.${key}`)

/**
 * `OneProduct` settles which product the pack is of, from what the reader holds; `checkIn` asks
 * the getters anew at each save, so they follow what was read or chosen since.
 */
export class OnePack implements Pack {
  readonly products: ProductReader
  readonly saved = text('msgCheckedIn')
  readonly dispatch = text('btnDispatch')
  private readonly kind: OneProduct

  /** At the desktop reader nobody says what a pack is, and packs come without a pause. */
  constructor(
    { onChange }: PackEvents,
    readonly desk?: Desk,
  ) {
    this.products = new ProductReader('reader', {
      onChange,
      device: desk?.device,
      noProducts: text('msgNoProduct'),
      failure: text('msgNetworkError'),
      warn: warnOfOneProduct,
    })
    // Needs the reader, so it is made after it.
    this.kind = new OneProduct(this.products, { canChoose: !desk })
  }

  view = () => this.kind.view()

  get fault(): string | undefined {
    const { kind } = this
    // Comes first: a mixed pack is refused even if a product is known.
    if (kind.isMixed) return text('msgSortAgain')
    const { productId, sysProductId } = kind.product ?? {}
    return productId || sysProductId ? undefined : text('msgNoProduct')
  }

  /**
   * Packs are expected in tens: 23 pieces make it ask, 20 don't. At the desk it never asks, as
   * nobody may be there to answer.
   */
  get question(): string | undefined {
    const isWhole = this.products.reader.codes.length % 10 === 0
    return this.desk || isWhole ? undefined : t('addWorkCheckOrderByBleNew.msgNotStandard')
  }

  get request() {
    const { productId, sysProductId = '', productName } = this.kind.product ?? {}
    const chipIds = this.products.reader.codes.join()
    const url = '/washing/workCheckOrder/ajax/saveWorkCheckOrder'
    const contentType = 'application/json'
    if (this.desk) {
      return { url, contentType, data: { chipIds, productId, productName, totalQty: '' } }
    }
    // Goes out twice, in the address and in the body, as `sysProductId` does; the two have to stay
    // alike.
    const isNew = this.kind.isNew ? '1' : '0'
    return {
      url: `${url}?isNew=${isNew}&sysProductId=${sysProductId}`,
      contentType,
      data: { chipIds, productId, sysProductId, productName, totalQty: '', isNew },
    }
  }
}
