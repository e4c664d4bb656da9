/*
 * Builds a form part with a checkbox for the agreement and a button that opens its text. The tick
 * lives in one closure variable, which the view, the condition and the draft all read.
 */
import type { FormPart } from '#blocks/recordScreen'
import { html, live } from '#kit'
import { openWindow, stepOut, t } from '#runtime'
import './consent.css'

const text = (key: string) => t(`addPayShareUser.${key}`)

const read = () => stepOut(() => openWindow('/html/distribution.html'))

/** The agreement that has to be accepted before anything is sent. */
export function consent(): FormPart {
  let isGiven = false
  // Does nothing until begin hands over the real callback.
  let tell = () => {}
  return {
    view: () =>
      html`<div class="consent">
        <label>
          <input
            type="checkbox"
            .checked=${live(isGiven)}
            @change=${({ target }: Event) => {
              isGiven = (target as HTMLInputElement).checked
            }}
          />
          ${text('txtRead')}
        </label>
        <button type="button" @click=${read}>${text('txtAgreement')}</button>
      </div>`,
    begin(changed) {
      tell = changed
    },
    get condition() {
      return isGiven ? undefined : text('msgAgreementErr')
    },
    // Undefined rather than false, so an unticked box leaves no draft.
    get draft() {
      return isGiven || undefined
    },
    // Needs no argument, since the only draft ever given is true.
    restore() {
      isGiven = true
      tell()
    },
  }
}
