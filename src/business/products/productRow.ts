import { html, type TemplateResult } from '#kit'

/** A kind of linen as pickers list it: its name, then size and colour. */
export function productRow({
  productName,
  spec,
  color,
}: {
  productName: string
  spec?: string
  color?: string
}): TemplateResult {
  return html`<h2>${productName}</h2>
    <p>${[spec, color].filter(Boolean).join(' · ')}</p>`
}
