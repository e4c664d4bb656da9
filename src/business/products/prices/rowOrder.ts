import { toast } from '#kit'
import { save, t } from '#runtime'

/** Stores the order of a list each time it has changed. Rows that aren't stored yet have no key, and no place there. */
export class RowOrder {
  private next: { keys: unknown[]; isTold: boolean } | undefined
  private isSaving = false
  /** Until then the server has another order than the screen. */
  saved = Promise.resolve()

  /** The call, and its field that holds the keys. */
  constructor(
    private readonly url: string,
    private readonly field: string,
  ) {}

  /** Only the last order counts, and an earlier one must not arrive after it. */
  save(keys: unknown[], isTold = keys.every(Boolean)): void {
    if (!keys.some(Boolean)) return
    this.next = { keys, isTold }
    if (!this.isSaving) this.saved = this.send()
  }

  private async send(): Promise<void> {
    this.isSaving = true
    while (this.next) {
      const { keys, isTold } = this.next
      this.next = undefined
      const data = { [this.field]: keys }
      const isSaved = await save({ url: this.url, data, button: [] })
      if (isSaved && isTold) toast(t('listProductInfo.msgSaveSortSuccess'))
    }
    this.isSaving = false
  }
}
