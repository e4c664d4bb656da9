import { html, type TemplateResult } from '#kit'

/** Whose prices are shown, with the button that chooses others. */
export const nameRow = (
  label: string,
  name: string | undefined,
  button: { text: string; tap: () => unknown },
): TemplateResult =>
  html`<div class="list-item">
    <div>
      <p>${label}</p>
      <h3>${name}</h3>
    </div>
    <div class="side">
      <button type="button" class="btn btn-small" @click=${button.tap}>${button.text}</button>
    </div>
  </div>`
