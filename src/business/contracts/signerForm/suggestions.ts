// Signers whose name holds what is being typed, right beneath the field.
import type { Field } from '#blocks/recordScreen'
import type { SavedSigner } from '#business/contracts'
import { html, nothing, render } from '#kit'
import { wait } from '#runtime'
import type { SignerEntry } from './entry'
import type { SavedSigners } from './savedSigners'
import { signerRow } from './signerRow'

/** How many characters are a word, and how long nothing must have been typed after them. */
export interface Patience {
  from?: number
  pause?: number
}

export function suggesting(
  field: Field<SignerEntry>,
  signers: SavedSigners,
  signType: string,
  take: (signer: SavedSigner) => unknown,
  { from = 1, pause = 0 }: Patience = {},
): Field<SignerEntry> {
  const box = document.createElement('div')
  box.className = 'suggestions'
  const show = (found: SavedSigner[] = []) => {
    const choose = (signer: SavedSigner) => () => {
      show()
      take(signer)
    }
    const rows = found.map((signer) => signerRow(signer, choose(signer)))
    render(rows.length ? html`${rows}` : nothing, box)
  }
  document.addEventListener('click', ({ target }) => {
    if (!box.parentElement?.contains(target as Element)) show()
  })

  /** Half-entered letters of an input method are no word. An answer counts for the word that stands there by then. */
  async function search(event: Event): Promise<void> {
    if ((event as InputEvent).isComposing) return
    const input = event.target as HTMLInputElement
    const word = input.value
    if (pause) await wait(pause)
    if (input.value !== word) return
    const found = word.trim().length >= from ? await signers.find(signType, word) : []
    if (input.value === word) show(typeof found === 'string' ? [] : found)
  }

  return {
    ...field,
    input: (control) =>
      html`<span class="suggesting" @input=${search} @compositionend=${search}>
        ${field.input!(control)}${box}
      </span>`,
  }
}
