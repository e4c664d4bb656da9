// The photos of the paper order form.
import { addPhotos, clearPhotos, photoRow, takenPhotos } from '#blocks/photos'
import { confirm, html, type TemplateResult } from '#kit'
import { enter, mayBeStored, renew, t, unedited, valuesOf } from '#runtime'
import { removePicture } from '#runtime/services'

interface PhotosDraft {
  taken: string[]
  removed: string[]
}

export class OrderPhotos {
  /** The order shows them until it is saved: so long they stay on the server. */
  private removed: string[] = []

  constructor(
    private saved: string[] = [],
    private readonly onPosition?: (gps: string) => void,
  ) {}

  view(): TemplateResult {
    return html`<h2>${t('addWorkOrderInfo.lblImage')}</h2><div id="orderPhotos"></div>`
  }

  /** For the moment when the form is there. */
  show({ taken, removed }: PhotosDraft = { taken: this.saved, removed: [] }): void {
    this.removed = removed
    photoRow('orderPhotos', { onPosition: this.onPosition, onRemove: this.remove })
    addPhotos(taken, this.remove)
  }

  /** Others have added some to the order since it was loaded, or taken some off it. */
  takeUp(now: string[]): void {
    if (now.join() === this.saved.join()) return
    const edit = enter(unedited({ photos: this.saved.join() }), { photos: takenPhotos().join() })
    const merged = renew(edit, { photos: now.join() }, { isList: () => true })
    this.saved = now
    clearPhotos()
    addPhotos(valuesOf(merged).photos!.split(',').filter(Boolean), this.remove)
  }

  get isEmpty(): boolean {
    return !takenPhotos().length
  }

  get isChanged(): boolean {
    return takenPhotos().join() !== this.saved.join()
  }

  get draft(): PhotosDraft {
    return { taken: takenPhotos(), removed: this.removed }
  }

  private remove = async (address: string): Promise<boolean> => {
    if (!(await confirm(t('addWorkOrderInfo.msgDeleteImage'), { danger: true }))) return false
    if (this.saved.includes(address) || mayBeStored()) this.removed.push(address)
    else removePicture(address)
    return true
  }

  /** The order no longer names those that were taken off it. */
  forgetRemoved(): void {
    this.removed.forEach(removePicture)
  }
}
