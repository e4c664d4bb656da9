// What else belongs to a list: screens behind the ellipsis in its title bar.
import { actionSheet, addToTitleBar, html, icon } from '#kit'
import { openWindow, t } from '#runtime'

/** `screens` are addresses with what people call them. */
export function offerScreens(title: string, screens: { value: string; text: string }[]): void {
  const open = async () => {
    const address = await actionSheet(screens, { title })
    if (address) openWindow(address)
  }
  addToTitleBar(
    html`<button type="button" id="btnMenu" aria-label=${t('list.more')} @click=${open}>${icon('ellipsis')}</button>`,
  )
}
