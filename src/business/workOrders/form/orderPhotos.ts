// The photos of the paper order form.
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import { confirm, html, type TemplateResult } from '#kit'
import { mayBeStored, t } from '#runtime'
import { removePicture } from '#runtime/services'

interface PhotosDraft {
  taken: string[]
  removed: string[]
  leftOut?: string[]
}

export class OrderPhotos {
  /** They came with the order, and stay on the server until its correction is saved. */
  private removed: string[] = []
  /** Taken here and removed after a try without an answer: the order may show them. */
  private leftOut: string[] = []

  constructor(
    private saved: string[] = [],
    private readonly onPosition?: (gps: string) => void,
  ) {}

  view(): TemplateResult {
    return html`<h2>${t('addWorkOrderInfo.lblImage')}</h2><div id="orderPhotos"></div>`
  }

  /** For the moment when the form is there. */
  show({ taken, removed, leftOut = [] }: PhotosDraft = { taken: this.saved, removed: [] }): void {
    this.removed = removed
    this.leftOut = leftOut
    photoRow('orderPhotos', { onPosition: this.onPosition, onRemove: this.remove })
    addPhotos(taken, this.remove)
  }

  /** Others have added some to the order meanwhile, or taken some off it. */
  takeOver(now: string[]): void {
    const isGone = (address: string) => this.saved.includes(address) && !now.includes(address)
    for (const field of document.querySelectorAll<HTMLInputElement>('#orderPhotos [name=imgUrl]')) {
      if (isGone(field.value)) field.parentElement!.remove()
    }
    const known = [...this.saved, ...this.leftOut, ...takenPhotos()]
    this.saved = now
    addPhotos(
      now.filter((address) => !known.includes(address)),
      this.remove,
    )
  }

  get isEmpty(): boolean {
    return !takenPhotos().length
  }

  get draft(): PhotosDraft {
    return { taken: takenPhotos(), removed: this.removed, leftOut: this.leftOut }
  }

  private remove = async (address: string): Promise<boolean> => {
    if (!(await confirm(t('addWorkOrderInfo.msgDeleteImage'), { danger: true }))) return false
    if (this.saved.includes(address)) this.removed.push(address)
    else if (mayBeStored()) this.leftOut.push(address)
    else removePicture(address)
    return true
  }

  /** The order no longer names those that were taken off it. */
  forgetRemoved(): void {
    this.removed.forEach(removePicture)
  }
}
