// What the platform does, as a slide show that is turned by swipes up and down.
import { sharePublicPage } from '#blocks/share'
import { byId, initWindowReady, pictureUrl, t } from '#runtime'
import { Music } from './intro/music'
import './intro/intro.css'

/** How far a finger moves when it means to turn the page, in pixels. */
const SWIPE = 75

const cards = [...document.querySelectorAll<HTMLElement>('.intro > section')]
const music = new Music()
let active = 0

initWindowReady({ plusReady })

function plusReady(): void {
  document.body.classList.add('fills')
  watchFinger()
  byId('btnMusic').onclick = ({ currentTarget }) => {
    music.toggle()
    ;(currentTarget as HTMLElement).setAttribute('aria-pressed', String(music.isOn))
  }
  showCode('/static/images/qrcode.jpg')
  share()
}

/** Who shares the page is named in the code, too. */
async function share(): Promise<void> {
  const card = { title: t('intro.pageTitle'), desc: t('intro.txtDescription') }
  const code = (await sharePublicPage(card))?.extra?.qrcodeUrl
  if (code) showCode(code)
}

const showCode = (address: string) => {
  byId<HTMLImageElement>('imgQrCode').src = pictureUrl(address)
}

function watchFinger(): void {
  let start = 0
  document.addEventListener('pointerdown', ({ isPrimary, clientY }) => {
    if (isPrimary) start = clientY
  })
  document.addEventListener('pointerup', ({ isPrimary, clientY }) => {
    if (!isPrimary) return
    // Browsers let nothing sound before the first touch.
    music.begin()
    const way = start - clientY
    if (Math.abs(way) > SWIPE) turn(Math.sign(way))
  })
}

/** To the next card, or to the one before; behind the last comes the first. */
function turn(step: number): void {
  const next = active + step
  active = (next + cards.length) % cards.length
  for (const [place, card] of cards.entries()) card.hidden = place !== active
  byId('hint').toggleAttribute('hidden', active !== next)
}
