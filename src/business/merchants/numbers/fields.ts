/*
 * Describes a merchant number's record as an ordered list of fields, grouped by sections: the
 * number itself, the company, its contact, its bank account and its state. Each field ties a
 * property of the record to a translated label, and its options say on which screens it appears,
 * whether it is required and what it starts with. Two of the inputs also write into a second field
 * while they are typed in. Labels are looked up whenever the list is built.
 */
import {
  type Choice,
  choice,
  type Field,
  type FieldOptions,
  picked,
  section,
  text,
  toggle,
  unseen,
} from '#blocks/recordScreen'
import type { ComMerchantInfo } from '#business/merchants'
import { t } from '#runtime'

const label = (key: string) => t(`comMerchantInfo.${key}`)

/**
 * The choices offered when none are asked for, in this order. CCB, which `MerchantBank` also
 * allows, appears only if a caller names it.
 */
const banks = ['HUIFU', 'ALLINPAY', 'WEIXIN'] as const

/**
 * Called without values it gives the default channels, so spreading an empty array into it yields
 * all three and not none. `merchantBanks('CCB')` gives a single choice whose text is
 * `comMerchantInfo.optBankCCB`; the values are not checked, so each needs a text under such a key.
 */
export const merchantBanks = (...values: string[]): Choice[] =>
  (values.length ? values : banks).map((value) => ({ value, text: label(`optBank${value}`) }))

/** The server fills them in. */
const told = { on: ['show' as const] }
const required = { required: true }

/** Shares go to the same account, unless another one is entered there afterwards. */
const leads = (
  name: 'distributionMchNo' | 'distributionAccountNo',
): FieldOptions<ComMerchantInfo> => ({
  // `[name]` is the field that follows, not the one typed in: '123' typed as `merchantNo` also
  // sets `distributionMchNo` to '123'. A different number entered there lasts until `merchantNo`
  // is typed in again.
  typing: (value, form) => form.set({ [name]: value }),
})

/**
 * `id` and `comId` stand here twice on purpose: `id` is unseen on the edit screen and a text where
 * the record is shown, while `comId` is a plain text when shown and otherwise the value behind the
 * picked company, which is displayed by `comName`. The preset 'HUIFU' has to be among the choices
 * of `merchantBanks()`. In the last section the heading carries `told`, and its fields don't
 * repeat it.
 */
export const merchantNumberFields = (): Field<ComMerchantInfo>[] => [
  section(label('secNumber')),
  unseen('id', { on: ['edit'] }),
  text('id', label('lblId'), told),
  text('businessNo', label('lblBusinessNo')),
  choice('payBank', label('lblPayBank'), merchantBanks(), { ...required, preset: 'HUIFU' }),
  text('comId', label('lblComId'), told),
  picked('comId', label('lblComName'), {
    ...required,
    from: 'company',
    shows: 'comName',
    hint: label('phComName'),
  }),
  text('merchantNo', label('lblMerchantNo'), { ...required, ...leads('distributionMchNo') }),
  text('mchAppId', label('lblMchAppId'), { hint: label('phMchAppId') }),
  toggle('currFlag', label('lblCurrFlag'), { preset: 1 }),
  text('mchAccountNo', label('lblMchAccountNo'), leads('distributionAccountNo')),
  text('distributionMchNo', label('lblDistributionMchNo'), required),
  text('distributionAccountNo', label('lblDistributionAccountNo')),

  section(label('secCompany')),
  text('licenseNumber', label('lblLicenseNumber')),
  text('licenseAddress', label('lblLicenseAddress'), told),
  text('periodBegin', label('lblPeriodBegin'), told),
  text('periodEnd', label('lblPeriodEnd'), told),
  text('licenseCopy', label('lblLicenseCopy'), told),
  text('tel', label('lblTel'), told),
  text('legalName', label('lblLegalName')),
  text('legalIdDocType', label('lblLegalIdDocType'), told),
  text('legalIdNo', label('lblLegalIdNo'), told),
  text('legalIdPic1', label('lblLegalIdPic1'), told),
  text('legalIdPic2', label('lblLegalIdPic2'), told),
  text('legalIdPeriodType', label('lblLegalIdPeriodType'), told),
  text('legalIdPeriodBegin', label('lblLegalIdPeriodBegin'), told),
  text('legalIdPeriodEnd', label('lblLegalIdPeriodEnd'), told),
  text('legalAddress', label('lblLegalAddress'), told),
  text('maxReceiveAmount', label('lblMaxReceiveAmount'), {
    preset: '0',
    keyboard: 'decimal',
  }),
  text('monthReceivedAmount', label('lblMonthReceivedAmount'), {
    preset: '0.00',
    keyboard: 'decimal',
  }),

  section(label('secContact')),
  text('contactType', label('lblContactType')),
  text('contactName', label('lblContactName')),
  text('contactMobile', label('lblContactMobile')),
  text('contactIdDocType', label('lblContactIdDocType')),
  text('contactIdNumber', label('lblContactIdNumber')),
  text('contactIdPeriodType', label('lblContactIdPeriodType'), { preset: '0' }),
  text('contactIdPeriodBegin', label('lblContactIdPeriodBegin')),
  text('contactIdPeriodEnd', label('lblContactIdPeriodEnd')),
  text('contactIdDocCopy', label('lblContactIdDocCopy'), told),
  text('contactIdDocCopyBack', label('lblContactIdDocCopyBack'), told),
  text('authLetterPic', label('lblAuthLetterPic'), told),
  text('contactEmail', label('lblContactEmail')),

  section(label('secBank')),
  text('bankAccountType', label('lblBankAccountType')),
  text('accountName', label('lblAccountName')),
  text('accountBank', label('lblAccountBank')),
  text('bankAddressCode', label('lblBankAddressCode')),
  text('bankBranchId', label('lblBankBranchId')),
  text('bankName', label('lblBankName')),
  text('accountNumber', label('lblAccountNumber')),

  section(label('secState'), told),
  text('checkState', label('lblCheckState')),
  text('returnState', label('lblReturnState')),
  text('returnId', label('lblReturnId')),
  text('state', label('lblState')),
  text('createTime', label('lblCreateTime')),
  text('createUser', label('lblCreateUser')),
  text('updateUser', label('lblUpdateUser')),
  text('updateTime', label('lblUpdateTime')),
]
