import { render, type TemplateResult } from 'lit-html'

/** Further buttons of the title bar, right of those in the screen's .html. */
export function addToTitleBar(buttons: TemplateResult): void {
  const place = document.createElement('nav')
  place.className = 'bar-actions'
  render(buttons, place)
  document.querySelector('.title-bar')?.append(place)
}

/** For a screen that is named after what it shows. Whose that is, or of which days, stands below. */
export function setTitle(title: string, below = ''): void {
  document.title = `${below} ${title}`.trim()
  const heading = document.querySelector('.title-bar h1')
  if (!heading) return
  heading.textContent = title
  if (below) heading.appendChild(document.createElement('small')).textContent = below
}
