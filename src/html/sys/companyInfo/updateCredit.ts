// A washing company's credit line, its features, and how it stands at the platform for signing contracts.
import { choice, RecordForm, radio, text as textField } from '#blocks/recordScreen'
import {
  creditForm,
  features,
  type GrantedCompany,
  creditTexts as text,
  told,
} from '#business/platform/credit'
import { initWindowReady, isCode, money, UrlParam } from '#runtime'
import { ContractAccount } from './contractAccount'

interface ThirdParty {
  id: number
  credentialComName: string
}

initWindowReady({ forAdministrators: true, plusReady })

function plusReady() {
  const account = new ContractAccount()
  const plans = [0, 6, 12, 24, 36].map((value) => ({ value, text: text(`optMonths${value}`) }))
  const form = creditForm('loadCompanyInfoForSys', [
    ...told(),
    textField('creditAmount', text('lblCreditAmount'), { keyboard: 'decimal' }),
    textField('creditBalance', text('lblCreditBalance'), { keyboard: 'decimal' }),
    textField('creditUseRate', text('lblCreditUseRate'), {
      keyboard: 'numeric',
      hint: text('txtCreditUseRate'),
    }),
    choice('maxInstallmentMonth', text('lblMonths'), plans, { always: true }),
    ...features('allowFacOrder', 'allowRentOrder', 'distributionFlag', 'allowInvoice'),
    ...features('allowAutoDeduct', 'shareBillAmountFlag', 'allowPayShare', 'otaFlag'),
    {
      ...radio<GrantedCompany>('contractPartyCId', text('lblThirdParty'), async (answer) => {
        const parties: ThirdParty[] = (await answer)?.extra?.contractPartyCList ?? []
        return parties.map(({ id, credentialComName }) => ({ value: id, text: credentialComName }))
      }),
      look: 'wide',
    },
  ])
  new RecordForm<GrantedCompany>({
    ...form,
    params: { comId: UrlParam.param('comId'), edit: 1 },
    // The company goes on spending it.
    agreedTo: ({ creditBalance }) => [[text('lblCreditBalance'), money(creditBalance)]],
    take: ({ data, extra }) => ({ ...data, contractRegUser: extra?.contractRegUser }),
    actions: [
      {
        text: text('btnSilent'),
        when: (_, { contractRegUser: user }) =>
          isCode(user?.authStatus, 2) && !user?.silentSignAuth,
        tap: ({ comId }, button) => account.applyForSilentSigning(comId!, button),
      },
      { text: text('btnAccount'), tap: (_, __, company) => account.open(company) },
    ],
  })
}
