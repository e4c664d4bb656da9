import { html, nothing, type TemplateResult } from 'lit-html'
import { icon } from './icon'
import { texts } from './texts'

/** What a list shows while it has no rows: it is loading, there are none, or loading failed. */
export function stateBox(
  kind: 'loading' | 'empty' | 'failed',
  text: string = texts[kind],
  retry?: () => void,
): TemplateResult {
  return html`<div class="state-box" role="status">
    ${kind === 'loading' ? html`<i class="spinner"></i>` : icon(kind === 'empty' ? 'inbox' : 'cloud-off', 40)}
    <p>${text}</p>
    ${retry ? html`<button type="button" class="btn" @click=${retry}>${texts.retry}</button>` : nothing}
  </div>`
}
