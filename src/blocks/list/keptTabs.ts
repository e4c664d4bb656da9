import { tabs } from '#kit'
import { keepWithPage, keptWithPage } from '#runtime'

const OPEN = 'openTab'

/** Tabs of a screen to which the way back leads as they were left, also where the page is loaded again. */
export function keptTabs(bar: HTMLElement, onChange?: Parameters<typeof tabs>[1]): void {
  tabs(bar, (tab, index) => {
    keepWithPage(OPEN, index)
    onChange?.(tab, index)
  })
  const open = keptWithPage<number>(OPEN)
  if (open) bar.querySelectorAll<HTMLElement>('.tab')[open]!.click()
}
