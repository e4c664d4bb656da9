// The bank and the branch that keeps the account. Both are typed, and then chosen from what goes with the letters.
import { type Field, type OpenForm, Suggestions, suggesting, text } from '#blocks/recordScreen'
import type { PayShareUser } from '#business/distributors'
import { html } from '#kit'
import { type ListPage, requestQuietly, rowsOf, t } from '#runtime'

/**
 * One row shape serves both searches. The branch half is optional, so code that uses it has to
 * allow for its absence.
 */
interface SysBankInfo {
  bankCode: string
  bankName: string
  bankBranchCode?: string
  bankBranchName?: string
}

type Form = OpenForm<PayShareUser>

const label = (key: string) => t(`addPayShareUser.${key}`)

/**
 * Gives rows or a string, and the string is a message to show: either what the request returned in
 * place of an answer, or the text for no match. An empty list is never returned. At most 50 rows
 * are asked for, so a short word may not bring up every match.
 */
async function find(call: string, bankCode: string, bankName: string) {
  const asked = { bankCode, bankName, pageSize: 50 }
  const answer = await requestQuietly<ListPage<SysBankInfo>>(`/sys/sysBankInfo/${call}`, asked)
  if (typeof answer === 'string') return answer
  const found = rowsOf(answer.data)
  return found.length ? found : label('txtNoBank')
}

/**
 * The branch name goes first because a branch row carries its bank's name as well; rows without a
 * branch name show the bank.
 */
const row = ({ bankBranchName, bankName }: SysBankInfo, take: () => unknown) =>
  html`<button type="button" class="choice" @click=${take}>${bankBranchName || bankName}</button>`

export function bankFields(): Field<PayShareUser>[] {
  const banks = new Suggestions<PayShareUser, SysBankInfo>({
    find: (word) => find('loadSysBankInfoList', '', word),
    row,
    // A branch is one of its bank's.
    take: ({ bankCode, bankName }, form) =>
      form.set({ bankCode, bankName, branchCode: '', branchName: '' }),
  })
  const branches = new Suggestions<PayShareUser, SysBankInfo>({
    // The bank code is read from the form at each search, so branches follow the bank chosen last.
    find: (word, { values }) => find('loadSysBankBranchInfoList', values.bankCode ?? '', word),
    row,
    // The defaults turn a missing branch into empty strings, so the values of an earlier choice
    // are overwritten.
    take: ({ bankBranchCode = '', bankBranchName = '' }, form) =>
      form.set({ branchCode: bankBranchCode, branchName: bankBranchName }),
  })
  const name = (name: 'bankName' | 'branchName', title: string) =>
    text<PayShareUser>(name, label(title), { required: true, hint: label('phBank') })
  // Choosing a bank writes all four values, not just the typed one, so both fields name the whole
  // group.
  const others = ['bankCode', 'bankName', 'branchCode', 'branchName'] as const
  return [
    suggesting({ ...name('bankName', 'lblBankName'), others: [...others] }, banks),
    suggesting({ ...name('branchName', 'lblBranchName'), others: [...others] }, branches, {
      // Without a bank there are no branches to choose from.
      asks: ({ values }: Form) => (values.bankCode ? branches : banks),
    }),
  ]
}
