import { html, render } from 'lit-html'

/** The letters at the right edge of a long list; a tap or a sliding thumb brings up the heading `[data-letter]`. */
export function letterBar(list: HTMLElement, letters: string[]): void {
  let bar = list.querySelector<HTMLElement>('.letter-bar')
  if (!bar) {
    bar = document.createElement('nav')
    bar.className = 'letter-bar'
    bar.addEventListener('pointerdown', (event) => slide(event))
    bar.addEventListener('pointermove', (event) => event.buttons && slide(event))
    bar.addEventListener('click', ({ target }) => show(target as Element))
    list.prepend(bar)
  }
  render(
    letters.map((letter) => html`<button type="button" value=${letter}>${letter}</button>`),
    bar,
  )

  const slide = ({ clientX, clientY, target, pointerId }: PointerEvent) => {
    // A finger keeps hold of the letter it started on; the bar has to see the others.
    ;(target as Element).releasePointerCapture?.(pointerId)
    const under = document.elementFromPoint(clientX, clientY)
    if (under) show(under)
  }
  const show = (button: Element) => {
    const letter = button.closest('.letter-bar button')?.getAttribute('value')
    const heading = [...list.querySelectorAll<HTMLElement>('[data-letter]')].find(
      ({ dataset }) => dataset.letter === letter,
    )
    heading?.scrollIntoView()
  }
}
