import { html, type TemplateResult } from '#kit'

/** Whose prices are shown, with the button that chooses others. */
export const nameRow = (
  label: string,
  name: string | undefined,
  button: { text: string; tap: () => unknown },
): TemplateResult =>
  html`<div class="row">
    <span>${label}</span>
    <span class="chosen-field">
      <output>${name}</output>
      <button type="button" class="btn btn-small" @click=${button.tap}>${button.text}</button>
    </span>
  </div>`
