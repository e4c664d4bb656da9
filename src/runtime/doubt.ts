// What the user is told of a save that may be stored although nobody has said so.
import { ask } from '#kit'
import { addQuery } from './address'
import { changeAddress, keepWithPage, keptWithPage } from './pageHistory'
import { doubtfulBefore, isRepeat, type Submission, submissionWith } from './submission'
import { t } from './texts'
import { reloadPage } from './unsaved'
import { goBack } from './wayBack'
import { openWindow } from './windows'

/** What the user finds out or wants: `stored`, it is there; `another`, it shall be saved as new. */
type Verdict = 'stored' | 'another'

/** The submission for which the user has gone to look elsewhere. */
const LOOKS_FOR = 'looksFor'

const isOnThisPage = (lookIn: string) => location.pathname.endsWith(lookIn.split('?')[0]!)

/**
 * Where the form lies over its own list, opening that anew would forget what was sent from here. In the app the list can
 * lie behind the form, in a window that is known by its address: an address of its own leaves it there, for the way back.
 */
function look(lookIn: string): void {
  const [, query = ''] = lookIn.split('?')
  if (!isOnThisPage(lookIn)) return openWindow(addQuery(lookIn, 'look=1'))
  // Says which part of the screen has the list.
  if (!location.search.includes(query)) changeAddress(addQuery(location.href, query))
  reloadPage()
}

/**
 * After the last try: `message` is what the server or the network said to it. Whoever was told before, has looked and
 * sends the same again may want a second one, or the server took a refused try for a stored one.
 */
export async function tellDoubt(
  submission: Submission,
  lookIn: string,
  message: string,
): Promise<Verdict | undefined> {
  const hasLooked = submission.isLookedFor
  const about = t(hasLooked ? 'save.askStored' : 'save.msgMayBeSaved')
  const answer = await ask<Verdict | 'look'>(
    [message, about],
    [
      { text: t('save.btnStay') },
      ...(hasLooked && isRepeat(message)
        ? [{ text: t('save.btnSaveAnother'), value: 'another' as const }]
        : []),
      ...(hasLooked ? [{ text: t('save.btnStored'), value: 'stored' as const }] : []),
      { text: t('save.btnLook'), value: 'look' },
    ],
  )
  submission.lookFor()
  if (answer !== 'look') return answer
  if (!isOnThisPage(lookIn)) keepWithPage(LOOKS_FOR, submission.id)
  look(lookIn)
  // In the app it waits here, behind the list, for the user to come back.
  return askStored()
}

async function askStored(): Promise<Verdict | undefined> {
  const verdict = await ask<Verdict>(t('save.askStored'), [
    { text: t('save.btnNotStored') },
    { text: t('save.btnStored'), value: 'stored' },
  ])
  keepWithPage(LOOKS_FOR, undefined)
  return verdict
}

/** A browser can put the page away while its user looks elsewhere. Loaded again, it still has to ask what was found. */
export async function askAfterLook(): Promise<void> {
  const submission = submissionWith(keptWithPage(LOOKS_FOR))
  if (!submission || !(await askStored())) return
  submission.hear('stored')
  goBack()
}

/** Before other content goes out, which would be stored beside the first: whether the user wants that. */
export async function goesOnAfter(submission: Submission, otherWay?: string): Promise<boolean> {
  const before = doubtfulBefore(submission, otherWay)
  const [first] = before
  if (!first) return true
  const { lookIn } = first
  const answer = await ask<'look' | 'go'>(t('save.msgSaveAnother'), [
    ...(lookIn ? [{ text: t('save.btnLook'), value: 'look' as const }] : []),
    { text: t('save.btnSaveAnother'), value: 'go' },
    { text: t('save.btnStay') },
  ])
  if (answer === 'look') look(lookIn!)
  if (answer !== 'go') return false
  for (const each of before) each.isTold = true
  return true
}
