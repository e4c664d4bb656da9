// Fields that hold pictures.
import { put } from '#blocks/form'
import { photos } from '#blocks/photos'
import { html, icon, nothing, render } from '#kit'
import { type Answer, keepWithPage, keptWithPage, mayBeStored, pictureUrl, t } from '#runtime'
import { initUploader, removePicture, type UploaderOptions } from '#runtime/services'
import { type Field, type FieldOptions, hiddenInput, type Name, type OpenForm } from './field'

interface PictureOptions<T>
  extends FieldOptions<T>,
    Pick<UploaderOptions, 'server' | 'formData' | 'asFile'> {
  /** A new one takes the place of the last. */
  single?: boolean
  /**
   * What was taken by mistake is deleted on the server, too, unless another field shows it. Pictures from elsewhere only
   * leave the field, since other records can need them, and so do those that the record has, or may have.
   */
  deletesFiles?: boolean
  /** What is saved with the record stays. */
  keepsSaved?: boolean
  /** Sees the server's answer to a picture, which may tell what it has read there. */
  uploaded?: (answer: Answer, form: OpenForm<T>) => unknown
}

/** Pictures that were taken on this page, by whichever field: another one can show them, too. */
const TAKEN = 'takenPictures'
const takenHere = (): string[] => keptWithPage(TAKEN) ?? []

const addressesIn = (joined = ''): string[] => joined.split(',').filter(Boolean)

/** Some calls take the pictures one by one, too. */
export const eachPicture = (joined?: string): { imgUrl: string[] } => ({
  imgUrl: addressesIn(joined),
})

const isElsewhere = (name: string, address: string): boolean =>
  [...document.querySelectorAll<HTMLInputElement>('input[type=hidden]')].some(
    (field) => field.name !== name && addressesIn(field.value).includes(address),
  )

/** Addresses of pictures, joined by commas. */
export function pictures<T>(
  name: Name<T>,
  label: string,
  options: PictureOptions<T> = {},
): Field<T> {
  const { single, deletesFiles, keepsSaved, uploaded } = options
  const { server, formData, asFile } = options
  const button = document.createElement('button')
  button.type = 'button'
  button.className = 'add-photo'
  button.setAttribute('aria-label', label)
  render(icon('camera', 28), button)
  let addresses: string[] = []
  const keep = (changed: string[]) => put(name, changed.join(','))
  const remove = (address: string, { edit }: OpenForm<T>) => {
    keep(addresses.filter((each) => each !== address))
    const isStored = Object.values(edit.stored).some((joined) =>
      addressesIn(joined).includes(address),
    )
    // Fields that had it from this one have let go of it by now.
    const isUsed = isStored || mayBeStored() || isElsewhere(name, address)
    if (deletesFiles && takenHere().includes(address) && !isUsed) removePicture(address)
  }
  return {
    ...options,
    name,
    label,
    look: 'wide',
    input: (control) => {
      addresses = addressesIn(control.values[name])
      const saved = keepsSaved ? addressesIn(control.form.edit.stored[name]) : []
      initUploader({
        picker: button,
        multiple: !single,
        server,
        formData,
        asFile,
        callback: (url, answer) => {
          keepWithPage(TAKEN, [...takenHere(), url])
          keep(single ? [url] : [...addresses, url])
          uploaded?.(answer, control.form)
        },
      })
      return html`<div class="photos">
        ${hiddenInput(name, control)}
        <div>
          ${addresses.map(
            (address) =>
              html`<div class="upload-img-preview">
                <img src=${pictureUrl(address)} alt="" data-preview-src="" data-preview-group=${name} />
                ${
                  saved.includes(address)
                    ? nothing
                    : html`<button
                        type="button"
                        class="btn-del-img"
                        aria-label=${t('common.btnDelete')}
                        @click=${() => remove(address, control.form)}
                      >×</button>`
                }
              </div>`,
          )}
        </div>
        ${button}
      </div>`
    },
    read: (values) => photos(values[name]),
    isList: !single,
  }
}
