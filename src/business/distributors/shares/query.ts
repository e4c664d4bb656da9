// By what shares are looked for.
import { choiceRow, dateRangeRow } from '#blocks/form'
import { html, type TemplateResult } from '#kit'
import { t } from '#runtime'
import { shareText } from './shareRow'

/**
 * The second item is a key, not the text itself: oneOf looks it up with shareText, as it does the
 * label.
 */
type Choices = [value: string | number, text: string][]

/** Any of a few. */
export const oneOf = (name: string, label: string, choices: Choices): TemplateResult =>
  choiceRow({
    name,
    label: shareText(label),
    all: t('common.txtAll'),
    choices: choices.map(([value, text]) => ({ value, text: shareText(text) })),
  })

/**
 * Offers paid out and not paid out; state 2, partly paid, has no choice of its own.
 */
export const shareQuery = (): TemplateResult =>
  html`${dateRangeRow()}
    ${oneOf('shareState', 'lblShareState', [
      [1, 'optShareState1'],
      [0, 'optShareState0'],
    ])}`
