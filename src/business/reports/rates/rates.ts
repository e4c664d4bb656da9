import { html, type TemplateResult } from '#kit'
import './rates.css'

/** A rate that is too low, or only just enough, stands out. */
export const rated = (rate: string, look: 'low' | 'fair' | undefined): TemplateResult =>
  html`<span class="rate ${look ?? ''}">${rate}</span>`
