// What the user is told of a save that may be stored although nobody has said so.
import { ask } from '#kit'
import { addQuery } from './address'
import { changeAddress, keepWithPage, keptWithPage } from './pageHistory'
import {
  doubtfulBefore,
  isOnThisPage,
  isRepeat,
  type Submission,
  submissionWith,
} from './submission'
import { t } from './texts'
import { forgetFields } from './typedFields'
import { endContent, reloadPage } from './unsaved'
import { goBack } from './wayBack'
import { openWindow } from './windows'

/** What the user finds out or wants: `stored`, it is there; `another`, it shall be saved as new. */
type Verdict = 'stored' | 'another'

const choice = <T extends string>(key: string, value?: T) => ({ text: t(`save.${key}`), value })

/** The submission for which the user has gone to look whether it is stored. */
const LOOKS_FOR = 'looksFor'

/** Whether this page shows the list now, and not another part of it. */
const isInSight = (lookIn: string) =>
  isOnThisPage(lookIn) && location.search.includes(lookIn.split('?')[1] ?? '')

/**
 * Where the form lies over its own list, opening that anew would forget what was sent from here. In the app the list can
 * lie behind the form, in a window that is known by its address: an address of its own leaves it there, for the way back.
 */
function look(lookIn: string): void {
  if (!isOnThisPage(lookIn)) return openWindow(addQuery(lookIn, 'look=1'))
  // Says which part of the screen has the list.
  if (!isInSight(lookIn)) changeAddress(addQuery(location.href, lookIn.split('?')[1]!))
  reloadPage()
}

/**
 * After the last try: `message` is what the server or the network said to it. Whoever was asked to look before may know
 * by now. Where the server says that the like of it is there, which can be somebody else's, they may want one more.
 */
export async function tellDoubt(
  submission: Submission,
  lookIn: string,
  message: string,
): Promise<Verdict | undefined> {
  const mayKnow = submission.isAskedFor
  const about = t(mayKnow ? 'save.askStored' : 'save.msgMayBeSaved')
  const answer = await ask<Verdict | 'look'>(
    [message, about],
    [
      choice('btnStay'),
      ...(mayKnow && isRepeat(message) ? [choice('btnSaveAnother', 'another')] : []),
      ...(mayKnow ? [choice('btnStored', 'stored')] : []),
      choice('btnLook', 'look'),
    ],
  )
  submission.note('isAskedFor')
  if (answer !== 'look') return answer
  keepWithPage(LOOKS_FOR, submission.id)
  look(lookIn)
  // Loaded anew, this page asks by itself.
  if (isOnThisPage(lookIn)) return undefined
  // In the app it waits here, behind the list, for the user to come back.
  return askStored(submission)
}

async function askStored(submission: Submission): Promise<Verdict | undefined> {
  const verdict = await ask<Verdict>(t('save.askStored'), [
    choice('btnNotStored'),
    choice('btnStored', 'stored'),
  ])
  keepWithPage(LOOKS_FOR, undefined)
  submission.note('isMissed')
  return verdict
}

/**
 * For a page that is loaded again: whoever has gone to look from here is asked what was found. Nothing was typed since, so
 * what the form holds is what was sent.
 */
export async function askAfterLook(): Promise<void> {
  const submission = submissionWith(keptWithPage(LOOKS_FOR))
  if (!submission || !(await askStored(submission))) return
  submission.hear('stored')
  if (!isOnThisPage(submission.lookIn!)) return goBack()
  // The form lies over its own list, and begins anew.
  forgetFields()
  endContent()
  location.reload()
}

/**
 * Before something goes out that could be stored beside what was sent first: whether the user wants that. So can the same,
 * entered anew. Who has just had no answer tries again, and isn't asked; who may have been at the list since may mean another
 * one, which as a repeat would pass for saved. Then the first one counts as `stored`.
 */
export async function goesOnAfter(submission: Submission, otherWay?: string): Promise<boolean> {
  const { isLeft, isMissed, state } = submission
  const isSame = isLeft && !isMissed && state === 'doubtful'
  const before = isSame ? [submission] : doubtfulBefore(submission, otherWay)
  const [first] = before
  if (!first) return true
  const { lookIn } = first
  const answer = await ask<'look' | 'again' | 'another'>(
    t(isSame ? 'save.msgSameBefore' : 'save.msgSaveAnother'),
    [
      ...(lookIn ? [choice('btnLook', 'look')] : []),
      ...(isSame ? [choice('btnSameAgain', 'again')] : []),
      choice('btnSaveAnother', 'another'),
      choice('btnStay'),
    ],
  )
  if (answer === 'look') look(lookIn!)
  if (answer === 'another') {
    if (isSame) submission.hear('stored')
    for (const each of before) each.note('isTold')
  }
  return answer === 'again' || answer === 'another'
}
