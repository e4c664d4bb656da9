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
import { t } from '#runtime'
import { downloadFile } from '#runtime/files'
import { applyStates, channels } from './review'

const label = (key: string) => t(`applyment.${key}`)

/**
 * Without "as const" the array would widen to string[] and lose the exact mode. Manager and shop
 * stand twice in the list below, once under a section with these options and once under one with
 * "read", because the two modes use other labels and partly other fields.
 */
const filledIn = { on: ['edit' as const] }
const read = { on: ['show' as const] }
const required = { required: true }
/**
 * For fields that take exactly one picture. shopPic uses the plain "required" instead, which sets
 * no such limit, and businessLicensePic is single without being required.
 */
const photo = { single: true, required: true }

/** The letter by which the company authorises its manager: a template to be signed, and the photo of it. */
function authorisation(): Field<PayMerchantApplyment> {
  // The ordinary picture field is kept whole and serves as the base: its name, label and options
  // are spread into the result, and only its input is wrapped.
  const picture = pictures<PayMerchantApplyment>('merchantAuthPic', label('lblAuthPic'), photo)
  const fetchTemplate = () => downloadFile('/payment/payMerchantApplyment/downloadAuthDoc')
  return {
    ...picture,
    // Draws the original control first and puts the template button after it. The button has type
    // "button" because a button without a type would submit a form around it.
    input: (control) =>
      html`${picture.input!(control)}
        <button type="button" class="btn btn-small" @click=${fetchTemplate}>
          ${label('btnLetter')}
        </button>`,
  }
}

/**
 * A function and not a constant, so texts and choices are looked up at each call and not while the
 * module loads. The list is flat: a section is an entry among the fields and doesn't contain them,
 * so a field moved past a section entry lands in another group.
 */
export const applymentFields = (): Field<PayMerchantApplyment>[] => [
  section(label('secResult'), read),
  choice('applyState', label('lblApplyState'), applyStates(), { always: true }),
  choice('payBank', label('lblPayBank'), channels()),
  text('wxMchId', label('lblWxMchId')),
  text('checkResult', label('lblCheckResult')),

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
  authorisation(),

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
      text('legalPersonName', label('lblLegal')),
      text('managerTel', label('lblTel')),
      choice('applyState', label('lblState'), applyStates()),
    ],
    'comName',
  )
