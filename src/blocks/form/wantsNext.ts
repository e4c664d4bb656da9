import { confirm } from '#kit'
import { t } from '#runtime'

/** After a save: whether the user fills in the next one. */
export async function wantsNext(question: string): Promise<boolean> {
  const goesOn = await confirm(question, {
    title: t('common.msgTitle'),
    ok: t('forms.btnNext'),
    cancel: t('forms.btnEnd'),
  })
  // Loaded anew, the page would stand where the last one was left.
  if (goesOn) scrollTo(0, 0)
  return goesOn
}
