import { confirm } from '#kit'
import { t } from '#runtime'

/** After a save: whether the user fills in the next one. */
export const wantsNext = (question: string): Promise<boolean> =>
  confirm(question, {
    title: t('common.msgTitle'),
    ok: t('forms.btnNext'),
    cancel: t('forms.btnEnd'),
  })
