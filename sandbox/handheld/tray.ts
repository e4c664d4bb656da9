// The tray beside the phone: places for the devices around it, and for what the phone received and sent.
import { html, render } from 'lit-html'

export interface TrayPanel {
  title: string
  /** Called once; the place stays the panel's own for as long as the handheld is open. */
  draw(place: HTMLElement): void
}

export const tray = document.createElement('aside')
tray.className = 'tray'
tray.innerHTML = `<nav></nav>
<div class="devices"></div>
<div class="phone-panels"></div>`

const [devices, phonePanels] = tray.querySelectorAll('div')
function add(group: HTMLElement, { title, draw }: TrayPanel): void {
  const panel = document.createElement('section')
  panel.className = 'card'
  const place = document.createElement('div')
  render(html`<h3>${title}</h3>${place}`, panel)
  group.append(panel)
  draw(place)
}

/** Puts a device beside the phone, for example linen to hold under the reader, or a printer with its paper. */
export const addDevice = (panel: TrayPanel): void => add(devices!, panel)

export const addPhonePanel = (panel: TrayPanel): void => add(phonePanels!, panel)
