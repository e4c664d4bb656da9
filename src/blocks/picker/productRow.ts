import { html, type TemplateResult } from '#kit'

/** A kind of linen as pickers list it: its name, then size, colour and what else tells it from others. */
export function productRow(
  { productName, spec, color }: { productName: string; spec?: string; color?: string },
  more?: string,
): TemplateResult {
  return html`<h3>${productName}</h3>
    <p>${[spec, color, more].filter(Boolean).join(' · ')}</p>`
}
