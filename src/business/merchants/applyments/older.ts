// Older forms of the application, which nothing links to any more: a person's own, and the one in the layout of the
// payment channel.
import {
  type Choice,
  choice,
  type Field,
  pictures,
  section,
  text,
  ticks,
  unseen,
} from '#blocks/recordScreen'
import { t } from '#runtime'

const label = (key: string) => t(`applyment.${key}`)
const required = { required: true }
const photo = { single: true, required: true }

/**
 * Each value doubles as the key of its own text: "ACCOUNT_TYPE_PRIVATE" is shown with
 * applyment.ACCOUNT_TYPE_PRIVATE. A value added to a list therefore needs a text of the same name.
 */
const choices = (...values: string[]): Choice[] =>
  values.map((value) => ({ value, text: label(value) }))

/**
 * The record behind personFields. Its property names are the names of the fields there, so a
 * renamed property has to be renamed in both places.
 */
interface PersonApplyment {
  /**
   * Carried along as an unseen field, so the user doesn't get to see or type it.
   */
  id: number
  /** Two digits. */
  certType: string
  name: string
  certNo: string
  /**
   * Entered as free text, unlike certType, which is picked from a list of choices.
   */
  certValidityType: string
  /**
   * A plain required text, as is certEndDate; the field list neither sets a date format nor
   * compares the two.
   */
  certBeginDate: string
  certEndDate: string
  mobileNo: string
  /**
   * May stay empty, as may loginName: these two are the text fields of the form without
   * "required".
   */
  email: string
  loginName: string
}

/** Kinds of identity papers, "00" to "14". */
const certTypes = (): Choice[] =>
  Array.from({ length: 15 }, (_, code) => {
    // The padding keeps the codes at two digits: 7 becomes "07" and 14 stays "14". The padded form
    // is used both as the stored value and in the key of the text, here optCert07, so the two
    // can't drift apart.
    const value = String(code).padStart(2, '0')
    return { value, text: label(`optCert${value}`) }
  })

/**
 * The names are checked against PersonApplyment, while nestedFields below works on a record with
 * free keys, where a misspelt name would pass the compiler.
 */
export const personFields = (): Field<PersonApplyment>[] => [
  section(label('secPapers')),
  unseen('id'),
  choice('certType', label('lblCertType'), certTypes(), { always: true }),
  text('name', label('lblName'), required),
  text('certNo', label('lblIdNo'), required),
  text('certValidityType', label('lblCertValidity'), required),
  text('certBeginDate', label('lblCertBegin'), required),
  text('certEndDate', label('lblCertEnd'), required),
  text('mobileNo', label('lblMobile'), required),
  text('email', label('lblManagerEmail')),
  text('loginName', label('lblLoginName')),
]

/** Groups within groups, told by points in the names. */
type NestedApplyment = Record<string, string>

/**
 * Gives the options for a section that depends on a ticked scene. Each of the four scenes has such
 * a section, and its value has to be spelt here exactly as in the choices of salesScenesType.
 */
const isSold = (scene: string) => ({
  // Looks for the scene within the text of all ticked ones, so with the store and the app ticked
  // both of their sections apply. Before anything is ticked the value may be missing; the empty
  // text then contains no scene and the section stays away. This is a search for a part of a text,
  // which works because none of the four values is contained in another: SALES_SCENES_MP doesn't
  // occur in SALES_SCENES_MINI_PROGRAM. A new scene has to keep to that.
  when: (values: Partial<NestedApplyment>) =>
    (values['businessInfo.salesInfo.salesScenesType'] ?? '').includes(scene),
})

/** In the order of the channel's own form. */
export const nestedFields = (): Field<NestedApplyment>[] => [
  section(label('secSubject')),
  pictures('businessLicenseInfo.licenseCopy', label('lblLicensePic'), photo),
  text('businessLicenseInfo.licenseNumber', label('lblLicenseNo'), required),
  text('businessLicenseInfo.merchantName', label('lblFullName'), required),
  text('businessLicenseInfo.legalPerson', label('lblLegalPerson'), required),

  section(label('secLegalPerson')),
  choice(
    'subjectInfo.identityInfo.idDocType',
    label('lblCertType'),
    choices(
      'IDENTIFICATION_TYPE_IDCARD',
      'IDENTIFICATION_TYPE_OVERSEA_PASSPORT',
      'IDENTIFICATION_TYPE_HONGKONG_PASSPORT',
      'IDENTIFICATION_TYPE_MACAO_PASSPORT',
      'IDENTIFICATION_TYPE_TAIWAN_PASSPORT',
    ),
    { always: true },
  ),
  pictures('subjectInfo.identityInfo.idCardCopy', label('lblIdFront'), photo),
  pictures('subjectInfo.identityInfo.idCardNational', label('lblIdBack'), photo),
  text('subjectInfo.identityInfo.idCardName', label('lblName'), required),
  text('subjectInfo.identityInfo.idCardNumber', label('lblIdNo'), required),
  text('subjectInfo.identityInfo.cardPeriodBegin', label('lblCertBegin'), required),
  text('subjectInfo.identityInfo.cardPeriodEnd', label('lblCertEnd'), required),

  section(label('secBusiness')),
  text('businessInfo.merchantShortname', label('lblShortName'), required),
  text('businessInfo.servicePhone', label('lblServiceTel'), required),
  ticks(
    'businessInfo.salesInfo.salesScenesType',
    label('lblScenes'),
    choices(
      'SALES_SCENES_STORE',
      'SALES_SCENES_MP',
      'SALES_SCENES_MINI_PROGRAM',
      'SALES_SCENES_APP',
    ),
    required,
  ),
  section(label('SALES_SCENES_STORE'), isSold('SALES_SCENES_STORE')),
  text('businessInfo.salesInfo.bizStoreInfo.bizStoreName', label('lblStoreName'), required),
  text('businessInfo.salesInfo.bizStoreInfo.bizStoreAddress', label('lblStoreAddress'), required),
  pictures('businessInfo.salesInfo.bizStoreInfo.storeEntrancePic', label('lblStoreEntrance')),
  pictures('businessInfo.salesInfo.bizStoreInfo.indoorPic', label('lblStoreIndoor')),
  section(label('SALES_SCENES_MP'), isSold('SALES_SCENES_MP')),
  text('businessInfo.salesInfo.mpInfo.mpAppid', 'AppID', required),
  pictures('businessInfo.salesInfo.mpInfo.mpPics', label('lblScreens')),
  section(label('SALES_SCENES_MINI_PROGRAM'), isSold('SALES_SCENES_MINI_PROGRAM')),
  text('businessInfo.salesInfo.miniProgramInfo.miniProgramAppid', 'AppID', required),
  pictures('businessInfo.salesInfo.miniProgramInfo.miniProgramPics', label('lblScreens')),
  section(label('SALES_SCENES_APP'), isSold('SALES_SCENES_APP')),
  text('businessInfo.salesInfo.appInfo.appAppid', 'AppID', required),
  pictures('businessInfo.salesInfo.appInfo.appPics', label('lblScreens')),

  section(label('secAccount')),
  text('settlementInfo.settlementId', label('lblSettlement'), required),
  text('settlementInfo.qualificationType', label('lblTrade'), required),
  choice(
    'bankAccountInfo.bankAccountType',
    label('lblAccountType'),
    choices('ACCOUNT_TYPE_BUSINESS', 'ACCOUNT_TYPE_PRIVATE'),
    { always: true },
  ),
  text('bankAccountInfo.accountName', label('lblAccountName'), required),
  text('bankAccountInfo.accountBank', label('lblAccountBank'), required),
  text('bankAccountInfo.bankAddressCode', label('lblBankRegion'), required),
  text('bankAccountInfo.bankName', label('lblBankName')),
  text('bankAccountInfo.accountNumber', label('lblBankCardNo'), required),

  section(label('secManagerRead')),
  text('contactInfo.contactName', label('lblManager'), required),
  text('contactInfo.contactIdNumber', label('lblIdNo'), required),
  text('contactInfo.mobilePhone', label('lblManagerTel'), required),
  text('contactInfo.contactEmail', label('lblManagerEmail'), required),

  section(label('secMore')),
  pictures('additionInfo.businessAdditionPics', label('lblMorePics')),
  text('additionInfo.businessAdditionMsg', label('lblNote')),
]
