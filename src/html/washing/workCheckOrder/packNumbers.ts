// Packs that are known by the numbers on them, and what a customer is owed of their products.
import type { WorkCheckOrder } from '#business/chips'
import { type ComProductId, loadOwed } from '#business/products'
import { alert, html, icon, until } from '#kit'
import { load, recordIn, t } from '#runtime'

const text = (key: string) => t(`numberedPacks.${key}`)

export const isAmong = (packs: Pick<WorkCheckOrder, 'id'>[], number: string | number): boolean =>
  packs.some(({ id }) => String(id) === String(number))

/**
 * The pack of a scanned or typed number. Nothing when there is none, or when it is among `packs` already; the user has
 * been told then.
 */
export async function findPack(
  scanned: string,
  packs: Pick<WorkCheckOrder, 'id'>[],
  tell?: (message: string) => unknown,
): Promise<WorkCheckOrder | undefined> {
  const id = scanned.trim()
  if (isAmong(packs, id)) return void alert(text('msgAgain'))
  if (!/^\d+$/.test(id)) return void alert(text('msgUnknown'))
  const url = '/washing/workCheckOrder/ajax/loadWorkCheckOrder'
  const answer = await load<WorkCheckOrder | undefined>(url, { id }, { tell })
  if (!answer) return undefined
  return recordIn(answer) ?? void alert(text('msgUnknown'))
}

/** What a table shows as owed: asked for once of each product and customer, and again when the user wants it after a failure. */
export class OwedCounts {
  private readonly asked = new Map<string, Promise<unknown>>()

  constructor(private readonly changed: () => void) {}

  /** Each order changes what is owed. */
  forget(): void {
    this.asked.clear()
  }

  of(productId: ComProductId, cusComId: string | undefined): unknown {
    if (!cusComId) return ''
    const key = `${cusComId} ${productId}`
    const again = () => {
      this.asked.delete(key)
      this.changed()
    }
    const ask = async () =>
      (await loadOwed(productId, { cusComId, cusDeptId: '' })) ??
      html`<button type="button" class="btn btn-small" aria-label=${t('kit.retry')} @click=${again}>
        ${icon('rotate-cw', 18)}
      </button>`
    const asked = this.asked.get(key) ?? ask()
    this.asked.set(key, asked)
    return until(asked, '')
  }
}
