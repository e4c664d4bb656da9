/*
 * Builds the field list through which an AdvInfo is entered and shown, and reshapes three of its
 * values for the server. The conditions isPost and hasOwnNumbers look at the current values and
 * decide which fields apply. sentLists then turns the texts of sendMedia, mobileList and imgUrl
 * into the shapes that the call takes.
 */
import {
  area,
  count,
  type Field,
  lines,
  pictures,
  radio,
  text,
  ticks,
  unseen,
  type Values,
} from '#blocks/recordScreen'
import { html, openSheet } from '#kit'
import { getLoginInfo, isCode, t, withCommas } from '#runtime'
import type { AdvInfo } from './advInfo'
import './marketing.css'

const label = (key: string) => t(`advInfo.${key}`)
/**
 * The position of a key becomes its value, so the order of the keys is part of the data:
 * optToutiao, optDouyin, optMoments give 0, 1, 2. Reversing the result, as advType does, moves
 * optMedia to the front but leaves it 1.
 */
const coded = (...keys: string[]) => keys.map((key, value) => ({ value, text: label(key) }))

const isPost = ({ advType }: Values<AdvInfo>) => isCode(advType, 1)
const hasOwnNumbers = ({ sendType }: Values<AdvInfo>) => isCode(sendType, 1)

/** Texts to begin from. They end with the number of whoever reads them. */
function showSamples(): void {
  const { loginName: tel } = getLoginInfo()
  const samples = ['txtSample1', 'txtSample2', 'txtSample3'].map((key) =>
    t(`advInfo.${key}`, { tel }),
  )
  openSheet(
    html`<ol class="text-samples">${samples.map((sample) => html`<li>${sample}</li>`)}</ol>`,
    {
      title: label('btnSamples'),
    },
  )
}

/** What is sent, with a way to samples beside its label. */
function content(): Field<AdvInfo> {
  const field = lines<AdvInfo>('content', label('lblContent'), { on: ['add'], rows: 4 })
  return {
    ...field,
    // Replaces the input copied by the spread, so it has to stand after it. The control itself
    // still comes from the untouched field.
    input: (control) =>
      html`<button type="button" class="beside-label" @click=${showSamples}>
          ${label('btnSamples')}</button
        >${field.input!(control)}`,
  }
}

export const advInfoFields = (): Field<AdvInfo>[] => [
  unseen('id', { on: ['edit'] }),
  radio('advType', label('lblAdvType'), coded('optSms', 'optMedia').reverse(), { preset: 1 }),
  ticks('sendMedia', label('optMedia'), coded('optToutiao', 'optDouyin', 'optMoments'), {
    on: ['add'],
    when: isPost,
  }),
  text('title', label('lblTitle')),
  area('areaId', label('lblArea'), { shows: 'orgInfo' }),
  content(),
  radio('sendType', label('lblSendType'), coded('optSystemNumbers', 'optOwnNumbers'), {
    on: ['add'],
    preset: 0,
  }),
  lines('mobileList', label('lblMobileList'), {
    on: ['add'],
    when: hasOwnNumbers,
    hint: label('phMobileList'),
  }),
  count('sendCount', label('lblSendCount'), { when: (values) => !hasOwnNumbers(values) }),
  pictures('imgUrl', label('lblPictures'), { on: ['add'], when: isPost }),
  text('sendTime', label('lblSendTime'), { hint: label('phSendTime') }),
  text('checkState', label('lblCheckState'), { on: ['show'] }),
  lines('content', label('lblContent'), { on: ['show'] }),
  pictures('advAttatch', label('lblPictures'), { on: ['show'] }),
]

/** The server wants several pictures as a list, a single one by itself, and no empty field in the place of none. */
export function sentLists({ sendMedia, mobileList, imgUrl = '' }: Values<AdvInfo>) {
  // "a,b" goes out as a list of both and "a" as plain text. An empty text splits into one empty
  // piece, which becomes undefined.
  const [picture, ...more] = imgUrl.split(',')
  return {
    sendMedia: sendMedia || undefined,
    mobileList: withCommas(mobileList),
    imgUrl: more.length ? [picture, ...more] : picture || undefined,
  }
}
