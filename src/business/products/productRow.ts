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
  return html`<h3>${productName}</h3>
    <p>${[spec, color].filter(Boolean).join(' · ')}</p>`
}
