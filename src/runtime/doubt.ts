// What the user is told of a save that may be stored although nobody has said so. `seenIn` is the address of the list
// in which it can be seen.
import { ask } from '#kit'
import { doubtfulBefore, isRepeat, type Submission } from './submission'
import { t } from './texts'
import { openWindow } from './windows'

/**
 * After the last try: `message` is what the server or the network said to it. Whoever was told before, has looked and
 * sends the same again may want a second one, or the server took a refused try for a stored one: true saves it as new.
 */
export async function tellDoubt(
  submission: Submission,
  seenIn: string,
  message: string,
): Promise<boolean> {
  const lines = isRepeat(message) ? [message] : [message, t('save.msgMayBeSaved')]
  const answer = await ask<'look' | 'go'>(lines, [
    { text: t('save.btnStay') },
    ...(submission.isLookedFor && isRepeat(message)
      ? [{ text: t('save.btnSaveAnother'), value: 'go' as const }]
      : []),
    { text: t('save.btnLook'), value: 'look' },
  ])
  submission.isLookedFor = true
  if (answer === 'look') openWindow(seenIn)
  return answer === 'go'
}

/** Before other content goes out, which would be stored beside the first: whether the user wants that. */
export async function goesOnAfter(submission: Submission, seenIn: string): Promise<boolean> {
  const before = doubtfulBefore(submission)
  if (!before.length) return true
  const answer = await ask<'look' | 'go'>(t('save.msgSaveAnother'), [
    { text: t('save.btnLook'), value: 'look' },
    { text: t('save.btnSaveAnother'), value: 'go' },
    { text: t('save.btnStay') },
  ])
  if (answer === 'look') openWindow(seenIn)
  if (answer !== 'go') return false
  for (const each of before) each.isTold = true
  return true
}
