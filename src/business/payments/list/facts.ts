import { plainLabel } from '#blocks/record'
import { html, nothing } from '#kit'
import { toFixed } from '#runtime'

export const billMoney = (value: unknown): string => toFixed(Number(value) || 0, 2)

export type Fact = [label: string, value: unknown]

/** What a row tells, one line each; what isn't there has no line. */
export const billFacts = (facts: Fact[]) =>
  facts.map(([label, value]) =>
    value === undefined || value === null || value === '' || value === false
      ? nothing
      : html`<p>${plainLabel(label)}：${value}</p>`,
  )
