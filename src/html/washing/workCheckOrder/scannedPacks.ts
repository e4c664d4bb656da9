// Packs whose number is scanned, to compare them with what was read. They are no part of the order.

import { lineTable } from '#blocks/record'
import type { FormPart } from '#blocks/recordScreen'
import type { WorkCheckOrder } from '#business/chips'
import { type ComProductId, loadOwed } from '#business/products'
import { alert, html, nothing } from '#kit'
import { load, t } from '#runtime'
import { scanBarcode } from '#runtime/services'

const text = (key: string) => t(`addWorkOutOrderInfoByBle.${key}`)

interface Kind {
  productId: ComProductId
  productName: string
  qty: number
  /** Of the customer; nothing until that is known. */
  owed?: number
}

export class ScannedPacks implements FormPart {
  private readonly numbers = new Set<string>()
  private kinds: Kind[] = []
  private changed = () => {}

  constructor(private readonly customer: () => string | undefined) {}

  begin(changed: () => void): void {
    this.changed = changed
  }

  clear(): void {
    this.numbers.clear()
    this.kinds = []
    this.changed()
  }

  private readonly add = async (id: string): Promise<void> => {
    if (this.numbers.has(id)) return alert(text('msgPackAgain'))
    const answer = await load<WorkCheckOrder | null>(
      '/washing/workCheckOrder/ajax/loadWorkCheckOrder',
      { id },
    )
    if (!answer) return
    if (!answer.data) return alert(t('common.msgNoRecord'))
    this.numbers.add(id)
    const { productId, productName, totalQty } = answer.data
    const kind = this.kinds.find((each) => each.productId === productId)
    if (kind) kind.qty += Number(totalQty)
    else this.kinds.push({ productId, productName, qty: Number(totalQty) })
    this.changed()
    if (!kind) await this.countOwed()
  }

  /** To be called when another customer is chosen. */
  async countOwed(): Promise<void> {
    const cusComId = this.customer()
    for (const kind of this.kinds) {
      kind.owed = undefined
      if (!cusComId) continue
      const owed = await loadOwed(kind.productId, { cusComId, cusDeptId: '' })
      if (this.customer() !== cusComId) return
      kind.owed = owed
    }
    this.changed()
  }

  view() {
    const { kinds } = this
    return html`<section class="card">
      <button
        type="button"
        class="row"
        id="btnScanPackage"
        @click=${() => scanBarcode((_type, id) => this.add(id))}
      ><span>${text('btnScanPack')}</span></button>
      ${
        kinds.length
          ? html`${lineTable(kinds, [
              { title: t('common.thProduct'), value: ({ productName }) => productName },
              { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
              { title: text('thOwe'), kind: 'count', value: ({ owed }) => owed ?? '' },
            ])}
              <p class="advice">${text('txtPacks')}</p>`
          : nothing
      }
    </section>`
  }
}
