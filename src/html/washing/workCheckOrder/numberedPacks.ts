// Packs that are scanned or entered one by one.

import type { Column } from '#blocks/record'
import type { WorkCheckOrder } from '#business/chips'
import type { PackEvents, PackRow, PackSource } from '#business/dispatch/packing'
import { alert, confirm, html, icon, nothing, prompt, render, showProgress } from '#kit'
import { isCode, t } from '#runtime'
import { scanBarcode } from '#runtime/services'
import { findPack, isAmong, OwedCounts } from './packNumbers'
import './numberedPacks.css'

const text = (key: string) => t(`numberedPacks.${key}`)

/**
 * A typed number and a scanned one both end in `add`. Within the class the list is replaced
 * through `change`, which also reports to `events`; `clear` is the exception. Packs are kept
 * singly, while the table shows rows by product, which is why `remove` works by product.
 */
export class NumberedPacks implements PackSource {
  packs: WorkCheckOrder[] = []
  /** Of products that a customer hasn't had yet. */
  private readonly owed = new OwedCounts(() => this.events.changed())

  constructor(
    place: HTMLElement,
    private readonly events: PackEvents,
  ) {
    const scan = () => scanBarcode((_type, result) => this.add(result))
    render(
      html`<div class="pack-numbers">
        <button type="button" class="btn" id="btnQuery" @click=${this.enter}>${text('btnQuery')}</button>
        <button type="button" class="btn btn-primary" id="btnScanPackage" @click=${scan}>
          ${icon('scan-line')}${text('btnScanPack')}
        </button>
      </div>`,
      place,
    )
  }

  /**
   * An empty list yields the message, a single pack is enough for undefined.
   */
  get fault(): string | undefined {
    return this.packs.length ? undefined : text('msgNoPack')
  }

  /**
   * An arrow field, so that `this` still holds when the template passes it on as a click handler.
   * A dismissed prompt (undefined) ends silently, while blank input such as "  " gets a message.
   * Spaces around a number may stay, since `findPack` trims them.
   */
  private enter = async (): Promise<void> => {
    const number = await prompt(text('lblNumber'), { placeholder: text('txtNumber') })
    if (number === undefined) return
    if (number.trim()) await this.add(number)
    else await alert(text('msgNoNumber'))
  }

  private async add(scanned: string): Promise<void> {
    const tell = (message: string) => alert(text('msgError') + message)
    // Behind the question of a save it would join the list, but not the order.
    const pack = await showProgress(findPack(scanned, this.packs, tell))
    // For a repeated or malformed number `findPack` has already shown its own message, so nothing
    // is added here.
    if (!pack) return
    const options = {
      title: t('common.msgTitle'),
      ok: t('common.txtYes'),
      cancel: t('common.txtNo'),
    }
    if (isCode(pack.orderState, 1) && !(await confirm(text('askTakenBack'), options))) return
    // `findPack` compared the input before its request; this compares the id that came back. It
    // catches a second scan that was answered in the meantime, and input like "007" if the answer
    // carries id 7.
    if (isAmong(this.packs, pack.id)) return
    // The list is read only now, after all waiting, so packs added meanwhile are kept.
    this.change([...this.packs, pack])
  }

  private remove = async ({ productId, productName }: PackRow): Promise<void> => {
    const question = [t('common.msgConfirmDelete'), productName]
    if (!(await confirm(question, { title: t('common.msgTitle'), danger: true }))) return
    // Takes out each pack of the row's product: with products A, A, B, deleting row A leaves only
    // B.
    this.change(this.packs.filter((pack) => pack.productId !== productId))
  }

  private change(packs: WorkCheckOrder[]): void {
    // Assigned before the event, so that a listener reading `packs`, `fault` or `draft` gets the
    // new state.
    this.packs = packs
    this.events.changed()
  }

  columns(cusComId: string): Column<PackRow>[] {
    const remove = (row: PackRow) =>
      html`<button
        type="button"
        class="btn btn-small"
        aria-label="${t('common.btnDelete')} ${row.productName}"
        @click=${() => this.remove(row)}
      >${icon('trash', 18)}</button>`
    return [
      { title: t('common.thProduct'), value: ({ productName }) => productName },
      { title: text('thSendQty'), kind: 'count', value: ({ packed = '' }) => packed },
      {
        title: text('thOwe'),
        kind: 'count',
        // An `oweCount` of 0 is shown as it is; only null or undefined leads to a request through
        // `owed`.
        value: ({ product, productId }) => product?.oweCount ?? this.owed.of(productId, cusComId),
      },
      {
        title: text('thDelete'),
        kind: 'count',
        // A row with `packed` missing or 0 has no pack here to delete, so its cell stays empty.
        value: (row) => (row.packed ? remove(row) : nothing),
      },
    ]
  }

  get draft(): WorkCheckOrder[] | undefined {
    return this.packs.length ? this.packs : undefined
  }

  restore(packs: WorkCheckOrder[]): void {
    this.change(packs)
  }

  /**
   * Sends no event, unlike `change`.
   */
  clear(): void {
    this.packs = []
  }
}
