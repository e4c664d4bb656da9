/**
 * Rows with actions behind their right edge. A row is a `.swipe-row` that holds the visible part first and then
 * `.swipe-actions`; swiping is the browser's own scrolling. The mark "⋯" uncovers the actions for everybody else.
 */
export function swipeRow(list: HTMLElement): void {
  const move = (row: Element, open: boolean) => row.scrollTo({ left: open ? row.scrollWidth : 0 })

  list.addEventListener(
    'click',
    (event) => {
      const target = event.target as Element
      const row = target.closest('.swipe-row')
      const front = row?.firstElementChild
      if (!row || !front) return
      const isOpen = row.scrollLeft > 10
      if (!front.contains(target)) move(row, false)
      else if (isOpen || event.clientX > front.getBoundingClientRect().right - 44) {
        // The mark, or a tap on an open row: not meant for the row itself.
        event.stopPropagation()
        event.preventDefault()
        move(row, !isOpen)
      }
    },
    true,
  )
  // One open row at a time.
  list.addEventListener('pointerdown', ({ target }) => {
    for (const row of list.querySelectorAll('.swipe-row')) {
      if (row.scrollLeft && !row.contains(target as Element)) move(row, false)
    }
  })
}
