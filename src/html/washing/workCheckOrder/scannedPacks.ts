// Packs whose number is scanned, to compare them with what was read. They are no part of the order.

import { lineTable } from '#blocks/record'
import type { FormPart } from '#blocks/recordScreen'
import type { WorkCheckOrder } from '#business/chips'
import { kindsOf } from '#business/dispatch/packing'
import { html, nothing } from '#kit'
import { t } from '#runtime'
import { scanBarcode } from '#runtime/services'
import { findPack, isAmong, OwedCounts } from './packNumbers'

const text = (key: string) => t(`numberedPacks.${key}`)

/**
 * `add` and `clear` alter the list and then call `changed`, upon which the owner of the screen can
 * draw `view` again.
 */
export class ScannedPacks implements FormPart {
  private packs: WorkCheckOrder[] = []
  /**
   * Does nothing until `begin` hands over the real callback.
   */
  private changed = () => {}
  /**
   * The arrow looks up `this.changed` at each call, so it reaches the callback set later by
   * `begin`. Passing the field itself would tie `owed` to the empty function.
   */
  private readonly owed = new OwedCounts(() => this.changed())

  /**
   * A function, because the customer can change: `view` asks for it per row, and without one the
   * owed cell stays blank.
   */
  constructor(private readonly customer: () => string | undefined) {}

  begin(changed: () => void): void {
    this.changed = changed
  }

  clear(): void {
    this.packs = []
    // Otherwise `owed` would go on answering from the promises it holds for the same customer and
    // product.
    this.owed.forget()
    this.changed()
  }

  private readonly add = async (scanned: string): Promise<void> => {
    const pack = await findPack(scanned, this.packs)
    // Checked again because the same pack may have been added by another scan while this request
    // was running.
    if (!pack || isAmong(this.packs, pack.id)) return
    this.packs.push(pack)
    this.changed()
  }

  view() {
    return html`<section class="card">
      <button
        type="button"
        class="row"
        id="btnScanPackage"
        @click=${() => scanBarcode((_type, number) => this.add(number))}
      ><span>${text('btnScanPack')}</span></button>
      ${
        this.packs.length
          ? html`${lineTable(kindsOf(this.packs), [
              { title: t('common.thProduct'), value: ({ productName }) => productName },
              { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
              {
                title: t('common.lblOweQty'),
                kind: 'count',
                value: ({ productId }) => this.owed.of(productId, this.customer()),
              },
            ])}
              <p class="advice">${t('addWorkOutOrderInfoByBle.txtPacks')}</p>`
          : nothing
      }
    </section>`
  }
}
