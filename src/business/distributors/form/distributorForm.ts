// One form for everybody who registers a distributor: the person, the platform that corrects what was entered, and the
// platform that files the same person under a washing company, too.
import { put } from '#blocks/form'
import {
  choice,
  chosen,
  type Field,
  part,
  picked,
  RecordForm,
  type RecordFormOptions,
  section,
  text,
  unseen,
  type Values,
} from '#blocks/recordScreen'
import { capital, type PayShareUser } from '#business/distributors'
import { pickDate } from '#kit'
import { type Answer, byId, getLabel, isCode, isZero, t } from '#runtime'
import { bankFields } from './bank'
import { bankPlaceFields } from './bankPlace'
import { consent } from './consent'
import { bankCardPhotos, FOR_GOOD, identityPhotos } from './papers'

type DistributorField = Field<PayShareUser>
type DayName = 'certBeginDate' | 'certEndDate'

const label = (key: string) => t(`addPayShareUser.${key}`)

const OWN = '/payment/payShareUser/loadSelfPayShareUser'
const ANY = '/payment/payShareUser/loadPayShareUser'

/** What is valid for a while ends on a day, whatever was read on the card. */
const lastDay = ({ certValidityType, certEndDate }: Values<PayShareUser>) =>
  isZero(certValidityType) && certEndDate === FOR_GOOD ? '' : certEndDate

const known = ({ data }: Answer<PayShareUser | undefined>) => ({
  ...data,
  certEndDate: lastDay({ ...data } as Values<PayShareUser>),
})

/** A day in eight digits. */
const day = (
  name: DayName,
  options: { required?: boolean; when?: DistributorField['when'] },
): DistributorField =>
  chosen(name, label(`lbl${capital(name)}`), {
    ...options,
    async open({ values }) {
      const dashed = (digits = '') => digits.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3')
      const date = await pickDate({
        title: getLabel(byId(name)),
        value: dashed(values[name]),
        min: name === 'certEndDate' ? dashed(values.certBeginDate) : undefined,
        clearable: !options.required,
      })
      if (date !== undefined) put(name, date.replace(/-/g, ''))
    },
  })

const identity = (): DistributorField[] => [
  text('name', label('lblName'), { required: true, max: 50 }),
  text('certNo', label('lblCertNo'), { required: true, check: 'idNo', max: 18 }),
  choice(
    'certValidityType',
    label('lblCertValidityType'),
    ['0', '1'].map((value) => ({ value, text: label(`optCertValidityType${value}`) })),
    {
      always: true,
      changed: (_, form) => form.set({ certEndDate: lastDay(form.values) }),
    },
  ),
  day('certBeginDate', { required: true }),
  day('certEndDate', { when: ({ certValidityType }) => !isCode(certValidityType, 1) }),
]

const account = (): DistributorField[] => [...bankPlaceFields(), ...bankFields()]

const cardNo = (): DistributorField =>
  text('cardNo', label('lblCardNo'), { required: true, max: 30 })

const contact = (isOwn = false): DistributorField[] => [
  section(label('hdContact')),
  text('mobileNo', label('lblMobileNo'), {
    required: true,
    check: 'mobile',
    max: 11,
    changed(value, form) {
      if (isOwn && !form.values.loginName) form.set({ loginName: value })
    },
  }),
  text('loginName', label('lblLoginName'), { max: 50 }),
  text('email', label('lblEmail'), { required: isOwn, check: 'email', max: 100 }),
]

/** Filled in by what is chosen or photographed. */
const codes = (): DistributorField[] =>
  (
    [
      'bankCode',
      'branchCode',
      'certPic1FileId',
      'certPic2FileId',
      'cardPic1FileId',
      'cardPic2FileId',
    ] as const
  ).map((name) => unseen(name))

const makeForm = (options: Partial<RecordFormOptions<PayShareUser>> & { load: string }) =>
  new RecordForm<PayShareUser>({
    fields: [],
    save: '/payment/payShareUser/savePayShareUser',
    // An identity card, and a bank card: the provider takes no others.
    more: () => ({ certType: '00', cardType: '1' }),
    ...options,
  })

/** The signed-in person registers, or completes what was registered before. */
export function registrationForm(): void {
  makeForm({
    // There is one registration for each person.
    load: OWN,
    take: known,
    mayBeEmpty: true,
    fields: [
      unseen('id'),
      ...codes(),
      section(label('hdIdentity')),
      ...identityPhotos(true),
      ...identity(),
      section(label('hdBankCard')),
      ...bankCardPhotos(true),
      ...account(),
      cardNo(),
      ...contact(true),
      part(consent()),
    ],
  })
}

/** The order in which the platform checks a registration: what was typed, then the photo of it. */
const checked = (isRead: boolean): DistributorField[] => [
  unseen('staffId'),
  ...codes(),
  section(label('hdIdentity')),
  ...identity(),
  ...identityPhotos(isRead),
  section(label('hdBankCard')),
  ...account(),
  cardNo(),
  ...bankCardPhotos(isRead),
  ...contact(),
]

export function editForm(): void {
  makeForm({
    load: ANY,
    take: (answer) => ({ ...known(answer), loginName: '' }),
    fields: [unseen('id'), unseen('merchantNo'), ...checked(false), part(consent())],
  })
}

/** A new registration with what is known of the person. */
export function copyForm(): void {
  makeForm({
    load: ANY,
    take: (answer) => ({ ...known(answer), comId: '', comName: '', loginName: '' }),
    fields: [
      picked('comId', label('lblChooseCompany'), {
        from: 'company',
        shows: 'comName',
        hint: label('phCompany'),
        required: true,
      }),
      ...checked(true),
    ],
    stores: 'addition',
  })
}
