// Records that the server keeps a copy of: the user chooses one, and can have the platform's latest copied first.
import { openChoices } from '#blocks/form'
import { html, icon, showProgress } from '#kit'
import { load, rowsOf, t } from '#runtime'

interface SyncedChoicesOptions<T> {
  title: string
  /** The list call and what it is asked for. */
  url: string
  params?: object
  name: (record: T) => string
  /** Stands beneath the name; it is found by either. */
  number: (record: T) => string
  /** Where the user may have them copied. */
  sync?: { text: string; run: () => Promise<boolean> }
  take: (record: T) => unknown
  /** A tap on a record takes it, without the button. */
  takesTapped?: boolean
  /** What to say to whoever takes none; nothing happens then without it. */
  none?: () => unknown
  /** Takes the place of the server's reason where there is no list. */
  tell?: () => unknown
}

export class SyncedChoices<T extends { id: number }> {
  private records: T[] | undefined

  constructor(private readonly options: SyncedChoicesOptions<T>) {}

  /** Loads them once, and again after they were copied. */
  open = async (): Promise<void> => {
    const { title, url, params, name, number, sync, take, takesTapped, none, tell } = this.options
    if (!this.records) {
      const answer = await showProgress(load(url, params, { tell }), t('common.txtLoading'))
      if (!answer) return
      this.records = rowsOf<T>(answer.data)
    }
    const copy = async () => {
      if (!(await sync!.run())) return
      this.records = undefined
      close()
      this.open()
    }
    const close = openChoices<T>({
      title,
      records: this.records,
      id: ({ id }) => id,
      name,
      note: number,
      number,
      takesTapped,
      more: sync
        ? html`<button type="button" class="row" @click=${copy}>
            ${icon('cloud-download')}<span>${sync.text}</span>
          </button>`
        : undefined,
      take: ([record]) => {
        if (!record && none) return none()
        close()
        if (record) take(record)
      },
    })
  }
}
