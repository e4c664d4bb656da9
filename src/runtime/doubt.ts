// What the user is told of a save that may be stored although no answer came.
import { ask } from '#kit'
import { doubtfulBefore, type Submission } from './submission'
import { t } from './texts'
import { openWindow } from './windows'

/** The address of the list where it can be seen; with words of its own where it is no record of a list. */
export type SeenIn = string | { address: string; text: string; look: string }

const wordsOf = (seenIn: SeenIn) =>
  typeof seenIn === 'string'
    ? { address: seenIn, text: t('save.msgMayBeSaved'), look: t('save.btnLook') }
    : seenIn

/** Tells that a try without an answer may be stored, and what the server or the network said last. */
export async function tellDoubt(seenIn: SeenIn, last: { refusal?: string; failure?: string }) {
  const { address, text, look } = wordsOf(seenIn)
  const { refusal, failure } = last
  const lines = refusal ? [text, t('save.msgRefusedSince', { message: refusal })] : [failure!, text]
  const choices = [
    { text: t('save.btnStay'), value: false },
    { text: look, value: true },
  ]
  if (await ask(lines, choices)) openWindow(address)
}

/** Whether to save this content, too, after other content that may be stored already. */
export async function goesOnAfter(submission: Submission, seenIn: SeenIn): Promise<boolean> {
  const before = doubtfulBefore(submission)
  if (!before.length) return true
  const { address, text, look } = wordsOf(seenIn)
  const answer = await ask<'look' | 'go' | 'stay'>(
    [text, t('save.msgSaveAnother')],
    [
      { text: look, value: 'look' },
      { text: t('save.btnSaveAnother'), value: 'go' },
      { text: t('save.btnStay') },
    ],
  )
  if (answer === 'look') openWindow(address)
  if (answer !== 'go') return false
  for (const each of before) each.isTold = true
  return true
}
