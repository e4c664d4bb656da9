import { html, type TemplateResult } from 'lit-html'

type IconName = keyof typeof import('lucide-static/tags.json')

/**
 * A line icon. The build puts the icon's shapes in place of its name (build/icons.ts),
 * so the name has to stand in the call itself. What takes an icon takes this function's result.
 */
export function icon(name: IconName, size = 24): TemplateResult {
  return html`<svg
    class="icon"
    width=${size}
    height=${size}
    viewBox="0 0 24 24"
    aria-hidden="true"
    .innerHTML=${name}
  ></svg>`
}
