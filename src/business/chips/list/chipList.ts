import { ListScreen, type ListScreenOptions } from '#blocks/list'
import { html } from '#kit'

interface ListedChip {
  chipCode: string
}

/** The call that answers the pages, what names the record there, and what stands above the chips, if anything. */
type ChipListOptions = Pick<ListScreenOptions<ListedChip>, 'url' | 'params' | 'head'>

export function chipList(options: ChipListOptions): void {
  new ListScreen<ListedChip>({
    ...options,
    key: ({ chipCode }) => chipCode,
    row: ({ chipCode }) => html`<div><h3>${chipCode}</h3></div>`,
  })
}
