import { toast } from '#kit'
import { load, t } from '#runtime'

/** Stores the order of a list each time it has changed. */
export class RowOrder {
  private next: unknown[] | undefined
  private isSaving = false
  /** Until then the server has another order than the screen. */
  saved = Promise.resolve()

  /** The call, and its field that holds the keys. */
  constructor(
    private readonly url: string,
    private readonly field: string,
  ) {}

  /** Only the last order counts, and an earlier one must not arrive after it. */
  save(keys: unknown[]): void {
    this.next = keys
    if (!this.isSaving) this.saved = this.send()
  }

  private async send(): Promise<void> {
    this.isSaving = true
    while (this.next) {
      const data = { [this.field]: this.next }
      this.next = undefined
      if (await load(this.url, data, { type: 'post', changes: true })) {
        toast(t('listProductInfo.msgSaveSortSuccess'))
      }
    }
    this.isSaving = false
  }
}
