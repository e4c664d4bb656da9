/**
 * Makes the `.tab` elements of a bar switch. Where the page has as many `[data-tab-content]` blocks,
 * the one of the same place is shown.
 */
export function tabs(bar: HTMLElement, onChange?: (tab: HTMLElement, index: number) => void): void {
  bar.addEventListener('click', ({ target }) => {
    const tab = (target as Element).closest<HTMLElement>('.tab')
    if (!tab) return
    const all = [...bar.querySelectorAll('.tab')]
    const index = all.indexOf(tab)
    for (const other of all) other.classList.toggle('active', other === tab)
    contents(bar).forEach((content, place) => {
      content.hidden = place !== index
    })
    tab.scrollIntoView({ block: 'nearest', inline: 'center' })
    onChange?.(tab, index)
  })
}

/** The blocks that belong to a bar are the nearest around it. */
function contents(bar: HTMLElement): HTMLElement[] {
  for (let around = bar.parentElement; around; around = around.parentElement) {
    const blocks = [...around.querySelectorAll<HTMLElement>('[data-tab-content]')]
    if (blocks.length) return blocks
  }
  return []
}
