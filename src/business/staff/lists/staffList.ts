import { LetterList, type LetterListOptions } from '#blocks/letterList'
import type { StaffInfo } from '#business/staff'
import { html, nothing, type TemplateResult } from '#kit'
import { comma, inBrackets, t } from '#runtime'

/** A name with what is to be known of the person beside it. */
export const nameWith = (name: string, notes: string[]): TemplateResult => {
  const known = notes.filter(Boolean).join(comma())
  return html`<h2>${name}${known ? html`<small>${inBrackets(known)}</small>` : nothing}</h2>`
}

/** People under their letters, to be searched by what is shown of them. */
export const staffList = <T extends StaffInfo>(
  options: Pick<LetterListOptions<T>, 'row' | 'actions'>,
): LetterList<T> =>
  new LetterList<T>({
    box: document.querySelector('main')!,
    key: ({ staffId }) => staffId,
    text: ({ nickname, roleCname, loginName }) => [nickname, roleCname, loginName].join(' '),
    placeholder: t('listStaffInfo.txtSearchStaff'),
    empty: t('common.txtNoData'),
    ...options,
  })
