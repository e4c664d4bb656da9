import { html, icon, nothing, type TemplateResult } from '#kit'
import { safeUrl, t } from '#runtime'
import './phone.css'

/** A telephone number that can be called; anything else that stands in its place is only text. */
export function phoneLink(number: unknown): TemplateResult | typeof nothing {
  const text = String(number ?? '').trim()
  if (!text) return nothing
  const url = callUrl(text)
  return url ? html`<a href=${url}>${text}</a>` : html`${text}`
}

/** For rows that open something themselves: a place of its own, as large as a thumb, that nobody hits by accident. */
export function phoneButton(number: unknown, name: unknown): TemplateResult | typeof nothing {
  const url = callUrl(String(number ?? ''))
  if (!url) return nothing
  return html`<a class="phone-button" href=${url} aria-label="${t('common.lblCall')} ${name}">
    ${icon('phone', 20)}
  </a>`
}

const callUrl = (text: string) => text.trim() && safeUrl(`tel:${text.replace(/\s/g, '')}`)
