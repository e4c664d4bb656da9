import { alert, html, icon, render } from '#kit'

render(
  html`<button class="btn" @click=${() => alert('hi')}>${icon('truck')}hi</button>`,
  document.querySelector('#lists')!,
)
