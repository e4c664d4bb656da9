import { render, type TemplateResult } from 'lit-html'

/** Further buttons of the title bar, right of those in the screen's .html. */
export function addToTitleBar(buttons: TemplateResult): void {
  const place = document.createElement('nav')
  place.className = 'bar-actions'
  render(buttons, place)
  document.querySelector('.title-bar')?.append(place)
}

/** For a screen that is named after what it shows. */
export function setTitle(title: string): void {
  document.title = title
  const heading = document.querySelector('.title-bar h1')
  if (heading) heading.textContent = title
}
