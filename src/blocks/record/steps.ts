// A matter that goes through several screens.
import { html, type TemplateResult } from '#kit'
import './steps.css'

/** How far a matter has come: the steps before `current` are done. */
export const stepBar = (steps: string[], current: number): TemplateResult =>
  html`<ol class="steps">
    ${steps.map(
      (step, index) =>
        html`<li class=${index < current ? 'done' : ''} aria-current=${index === current ? 'step' : 'false'}>
          ${step}
        </li>`,
    )}
  </ol>`
