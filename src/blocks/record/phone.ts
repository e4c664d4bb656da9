import { html, nothing, type TemplateResult } from '#kit'
import { safeUrl } from '#runtime'

/** A telephone number that can be called; anything else that stands in its place is only text. */
export function phoneLink(number: unknown): TemplateResult | typeof nothing {
  const text = String(number ?? '').trim()
  if (!text) return nothing
  const url = safeUrl(`tel:${text.replace(/\s/g, '')}`)
  return url ? html`<a href=${url}>${text}</a>` : html`${text}`
}
