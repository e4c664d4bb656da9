// The bank and the branch that keeps the account. Both are typed, and then chosen from what goes with the letters.
import {
  type Field,
  forgets,
  type OpenForm,
  Suggestions,
  suggesting,
  text,
  type Values,
} from '#blocks/recordScreen'
import type { PayShareUser } from '#business/distributors'
import { html } from '#kit'
import { type ListPage, requestQuietly, rowsOf, t } from '#runtime'

interface SysBankInfo {
  bankCode: string
  bankName: string
  bankBranchCode?: string
  bankBranchName?: string
}

type Form = OpenForm<PayShareUser>

const label = (key: string) => t(`addPayShareUser.${key}`)

async function find(call: string, bankCode: string, bankName: string) {
  const asked = { bankCode, bankName, pageSize: 50 }
  const answer = await requestQuietly<ListPage<SysBankInfo>>(`/sys/sysBankInfo/${call}`, asked)
  if (typeof answer === 'string') return answer
  const found = rowsOf(answer.data)
  return found.length ? found : label('txtNoBank')
}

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
    find: (word, { values }) => find('loadSysBankBranchInfoList', values.bankCode ?? '', word),
    row,
    take: ({ bankBranchCode = '', bankBranchName = '' }, form) =>
      form.set({ branchCode: bankBranchCode, branchName: bankBranchName }),
  })
  const name = (name: 'bankName' | 'branchName', code: 'bankCode' | 'branchCode') =>
    text<PayShareUser>(name, label(name === 'bankName' ? 'lblBankName' : 'lblBranchName'), {
      required: true,
      hint: label('phBank'),
      typing: forgets((form) => form.set({ [code]: '' })),
    })
  const others = ['bankCode', 'bankName', 'branchCode', 'branchName'] as const
  return [
    suggesting({ ...name('bankName', 'bankCode'), others: [...others] }, banks),
    suggesting({ ...name('branchName', 'branchCode'), others: [...others] }, branches, {
      // Without a bank there are no branches to choose from.
      asks: ({ values }: Form) => (values.bankCode ? branches : banks),
    }),
  ]
}

/** Only what was chosen has a code, and is known to the provider. */
export function bankFault({ bankCode, branchCode }: Values<PayShareUser>): string | undefined {
  if (!bankCode) return label('msgChooseBank')
  return branchCode ? undefined : label('msgChooseBranch')
}
