// A company's application, as the company fills it in and as the platform reads it.
import type { Facts } from '#blocks/decision'
import {
  choice,
  type Field,
  listRow,
  pictures,
  radio,
  section,
  text,
  unseen,
} from '#blocks/recordScreen'
import type { PayMerchantApplyment } from '#business/merchants'
import { html } from '#kit'
import { isCode, t } from '#runtime'
import { applyStates, channels } from './review'

const label = (key: string) => t(`applyment.${key}`)

const filledIn = { on: ['edit' as const] }
const read = { on: ['show' as const] }
const required = { required: true }
const photo = { single: true, required: true }

/** What the company reads above its papers once they are handed in. The platform writes it, so it isn't sent. */
const told = (
  name: 'applyState' | 'checkResult',
  title: string,
  words: (value: string) => string,
): Field<PayMerchantApplyment> => ({
  label: label(title),
  when: (values) => !!values[name],
  input: ({ values }) => html`<output id=${name}>${words(values[name] ?? '')}</output>`,
})

export const applymentFields = (): Field<PayMerchantApplyment>[] => [
  section(label('secResult'), read),
  choice('applyState', label('lblApplyState'), applyStates()),
  choice('payBank', label('lblPayBank'), channels()),
  text('wxMchId', label('lblWxMchId')),
  text('checkResult', label('lblCheckResult')),

  section(label('secResult'), { ...filledIn, when: ({ id }) => !!id }),
  told('applyState', 'lblApplyState', (state) =>
    label(isCode(state, 0) ? 'txtHandedIn' : `optState${state}`),
  ),
  told('checkResult', 'lblCheckResult', (result) => result),

  section(label('secSubject')),
  unseen('id'),
  radio(
    'comType',
    label('lblComType'),
    ['SUBJECT_TYPE_ENTERPRISE', 'SUBJECT_TYPE_INDIVIDUAL'].map((value) => ({
      value,
      text: label(value),
    })),
  ),
  pictures('businessLicensePic', label('lblLicensePic'), { single: true }),
  text('businessLicenseNo', label('lblLicenseNo'), required),
  text('comFullName', label('lblFullName'), required),

  section(label('secLegalPerson')),
  pictures('legalPersonPic1', label('lblIdFront'), photo),
  pictures('legalPersonPic2', label('lblIdBack'), photo),
  text('legalPersonName', label('lblLegalPerson'), required),
  text('legalPersonIdno', label('lblIdNo'), required),

  section(label('secBusiness')),
  text('shortName', label('lblShortName'), { ...required, hint: label('phShortName') }),
  text('serviceTel', label('lblServiceTel'), required),

  section(label('secAccount')),
  pictures('bankPic', label('lblBankPic'), photo),
  text('bankName', label('lblBankName'), required),
  text('bankCardNo', label('lblBankCardNo'), required),

  section(label('secManager'), filledIn),
  text('managerName', label('lblAgent'), required),
  text('managerIdno', label('lblIdNo'), required),
  pictures('merchantAuthPic', label('lblAuthPic'), photo),

  section(label('secShop'), filledIn),
  pictures('shopPic', label('lblShopPic'), required),

  section(label('secShopRead'), read),
  pictures('shopPic', label('lblShopPicRead')),

  section(label('secManagerRead'), read),
  text('managerName', label('lblManager')),
  text('managerIdno', label('lblIdNo')),
  text('managerTel', label('lblManagerTel'), { check: 'mobile' }),
  text('managerEmail', label('lblManagerEmail')),
]

/** Into whose account the money will go: whoever writes down the result agrees to it. */
export const accountFacts = (applyment: PayMerchantApplyment): Facts => [
  [label('lblFullName'), applyment.comFullName],
  [label('lblLicenseNo'), applyment.businessLicenseNo],
  [label('lblLegalPerson'), applyment.legalPersonName],
  [label('lblBankName'), applyment.bankName],
  [label('lblBankCardNo'), applyment.bankCardNo],
]

/** An application among others. */
export const applymentRow = () =>
  listRow<PayMerchantApplyment>(
    [
      text('comName', ''),
      text('comFullName', label('lblFullName')),
      text('createTime', label('lblCreateTime')),
      text('legalPersonName', label('lblLegalPerson')),
      text('managerTel', label('lblManagerTel')),
      choice('applyState', label('lblState'), applyStates()),
    ],
    'comName',
  )
