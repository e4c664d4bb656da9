/*
 * Builds the rows for adding, editing and showing a company, where `on` limits a row to some of
 * these uses. The company's name and type are each declared twice, because they behave differently
 * while a company is being added. Entering a name there runs `warnOfNamesakes`, which asks the
 * server for companies of that name and empties the field if the user would rather not go on.
 */
import {
  advice,
  amount,
  type Field,
  type FieldOptions,
  type OpenForm,
  pictures,
  radio,
  section,
  text,
  toggle,
  unseen,
  warning,
} from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { addressFields, contactFields } from '#business/companies/fields'
import { alert, confirm } from '#kit'
import { isOk, type ListPage, refusal, requestQuietly, rowsOf, t } from '#runtime'

const label = (key: string) => t(`company.${key}`)

/** As it stands on the business licence. */
const comName = (options: FieldOptions<CompanyInfo>): Field<CompanyInfo> =>
  text('comName', label('lblComName'), {
    required: true,
    max: 100,
    check: 'plainName',
    hint: label('phComName'),
    ...options,
  })

export const companyFields = (): Field<CompanyInfo>[] => [
  advice(label('lblWelcome'), { on: ['add'] }),
  unseen('comType', { on: ['edit'] }),
  unseen('deviceNames', { on: ['edit'] }),
  comName({ on: ['add'], changed: warnOfNamesakes }),
  comName({ on: ['edit', 'show'] }),
  radio('comType', label('lblComType'), companyTypes(), { on: ['add'], preset: '01' }),
  ...contactFields(),
  text('validateCode', label('lblValidateCode'), { on: ['edit'], fixed: true }),
  section(''),
  warning(label('lblTip')),
  pictures('businessLicensePic', label('lblLicence'), { single: true }),
  text('businessLicenseNo', label('lblLicenceNo'), {
    on: ['edit', 'show'],
    fixed: true,
    // A company without a number on record gets no empty row for it.
    when: ({ businessLicenseNo }) => Boolean(businessLicenseNo),
  }),
  section(''),
  ...addressFields({ withRegion: true }),
  section('', { on: ['edit'] }),
  toggle('workOrderPrintFlag', label('lblPrintCollected')),
  toggle('workOutOrderPrintFlag', label('lblPrintDispatched')),
  amount('customerBalanceAlarm', label('lblBalanceAlarm')),
  advice(label('lblBalanceTip')),
]

const companyTypes = () => [
  { value: '01', text: label('optWashing') },
  { value: '03', text: label('optMaker') },
]

/** Two companies of one name are easily mixed up; the user decides. */
async function warnOfNamesakes(comName: string, form: OpenForm<CompanyInfo>): Promise<void> {
  // An empty name, such as `form.set` below leaves behind, or one of spaces alone is not worth a
  // request.
  if (!comName.trim()) return
  const url = '/company/companyInfo/ajax/loadWashingCompanyInfoList'
  const asked = { comName, comTypes: ['01', '03'] }
  // Three outcomes have to be told apart from here on: a string, a refusal, and an answer with a
  // page of companies.
  const answer = await requestQuietly<ListPage<CompanyInfo>>(url, asked, { takesRefusals: true })
  // Without a connection there is no warning; the save, for which it may have been asked, says why.
  if (typeof answer === 'string') return
  if (!isOk(answer)) return alert(refusal(answer))
  const names = rowsOf(answer.data).map((company) => company.comName)
  // The name may have been changed again meanwhile.
  if (!names.length || form.values.comName !== comName) return
  // The names follow the question as entries of their own: two namesakes make an array of three.
  const question = [label('msgNamesakes'), ...names]
  // The name is required, so declining means that another has to be entered.
  if (!(await confirm(question, { title: t('common.msgTitle') }))) form.set({ comName: '' })
}
