// /company/companyInfo/…: what the platform grants washing companies.
import { type Calls, forAdministrators, ok, refuse, save } from './call'

/**
 * The only fields that updateCredit writes; other names in the request are dropped. Each is stored
 * as a number, so a field that holds text does not belong in this list.
 */
const granted = [
  'creditAmount',
  'creditBalance',
  'creditUseRate',
  'maxInstallmentMonth',
  'allowFacOrder',
  'allowRentOrder',
  'distributionFlag',
  'allowInvoice',
  'allowAutoDeduct',
  'shareBillAmountFlag',
  'allowPayShare',
  'otaFlag',
  'contractPartyCId',
]

/** Who can sign contracts as the third party. */
const thirdParties = [
  { id: 31, credentialComName: '杭州云台供应链管理有限公司' },
  { id: 32, credentialComName: '南通恒织纺织品有限公司' },
]

export const companyCredit: Calls = forAdministrators({
  '/company/companyInfo/ajax/loadCompanyInfoForSys': ({ params, world }) => {
    const company = world.companies.get(params.text('comId'))
    if (!company) return refuse('公司不存在！')
    const contractRegUser = world.contractRegUsers.get(company.comId)
    // Exists only for a company with a registered contract user: company 25 gets HT25, and one
    // without such a user gets undefined.
    const contractUnionId = contractRegUser && `HT${company.comId}`
    return ok(
      { ...company, contractUnionId },
      { extra: { contractRegUser, contractPartyCList: thirdParties } },
    )
  },

  '/company/companyInfo/ajax/updateCredit': save(({ params, world }) => {
    const company = world.companies.get(params.text('comId'))
    if (!company) return refuse('公司不存在！')
    // Fields that were not sent keep their value.
    const sent = granted.filter((name) => params.has(name))
    // One value that is no number, such as 12a, refuses the whole request before any field is
    // written, while 0.5 passes.
    const odd = sent.find((name) => Number.isNaN(Number(params.text(name))))
    if (odd) return refuse('授信金额和比例必须是数字！')
    Object.assign(company, Object.fromEntries(sent.map((name) => [name, params.number(name)])))
    return ok()
  }),
})
