import { ListScreen } from '#blocks/list'
import { html, render, type TemplateResult } from '#kit'
import type { Answer } from '#runtime'

interface ListedChip {
  chipCode: string
}

export interface ChipListOptions {
  /** The call that answers the pages, and what names the record there. */
  url: string
  params: Record<string, unknown>
  /** What stands above the chips, if anything; each answer tells it. */
  head?: (answer: Answer) => TemplateResult
}

export function chipList({ url, params, head }: ChipListOptions): void {
  const place = document.createElement('div')
  place.className = 'card'
  place.hidden = true
  document.querySelector('main')!.prepend(place)
  new ListScreen<ListedChip>({
    url,
    params,
    row: ({ chipCode }) => html`<div><h3>${chipCode}</h3></div>`,
    onAnswer: (answer) => {
      if (!head) return
      place.hidden = false
      render(head(answer), place)
    },
  })
}
