// Packs whose number is scanned, to compare them with what was read. They are no part of the order.

import { lineTable } from '#blocks/record'
import type { FormPart } from '#blocks/recordScreen'
import type { WorkCheckOrder } from '#business/chips'
import { kindsOf } from '#business/dispatch/packing'
import { type ComProductId, loadOwed } from '#business/products'
import { alert, html, nothing, until } from '#kit'
import { load, t } from '#runtime'
import { scanBarcode } from '#runtime/services'

const text = (key: string) => t(`numberedPacks.${key}`)

export class ScannedPacks implements FormPart {
  private packs: WorkCheckOrder[] = []
  /** Asked for once of each product and customer. */
  private readonly owed = new Map<string, Promise<number | undefined>>()
  private changed = () => {}

  constructor(private readonly customer: () => string | undefined) {}

  begin(changed: () => void): void {
    this.changed = changed
  }

  clear(): void {
    this.packs = []
    this.changed()
  }

  private readonly add = async (scanned: string): Promise<void> => {
    const id = scanned.trim()
    const isHere = () => this.packs.some((pack) => String(pack.id) === id)
    if (isHere()) return alert(text('msgAgain'))
    if (!/^\d+$/.test(id)) return alert(text('msgUnknown'))
    const answer = await load<WorkCheckOrder | null>(
      '/washing/workCheckOrder/ajax/loadWorkCheckOrder',
      { id },
    )
    if (!answer || isHere()) return
    if (!answer.data) return alert(text('msgUnknown'))
    this.packs.push(answer.data)
    this.changed()
  }

  private owedOf(productId: ComProductId): unknown {
    const cusComId = this.customer()
    if (!cusComId) return ''
    const key = `${cusComId} ${productId}`
    const asked = this.owed.get(key) ?? loadOwed(productId, { cusComId, cusDeptId: '' })
    this.owed.set(key, asked)
    return until(asked, '')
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
                value: ({ productId }) => this.owedOf(productId),
              },
            ])}
              <p class="advice">${t('addWorkOutOrderInfoByBle.txtPacks')}</p>`
          : nothing
      }
    </section>`
  }
}
