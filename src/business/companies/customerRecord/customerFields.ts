// A customer's company and the terms agreed with it, as one form has both.
import {
  amount,
  type Choice,
  choice,
  count,
  type Field,
  type OpenForm,
  radio,
  section,
  text,
  toggle,
  unseen,
} from '#blocks/recordScreen'
import type { BesideCompany, CusRef, LoadedCompany } from '#business/companies'
import { loadBusinessUnits, loadCustomerGroups } from '#business/companies/customers'
import { addressFields, contactFields, forCompanies } from '#business/companies/fields'
import { type Answer, isCode, t } from '#runtime'
import { billedOrders, payTypes } from './choices'

/** Terms that the server takes beside the company's fields, while it answers all of them as a record of their own. */
const besideCompany = [
  'customerType',
  'contractAmount',
  'billWorkOrderType',
  'msgState',
  'contractPersonSignFlag',
  'allowAutoDeduct',
] as const

/**
 * The union of the names above, which `as const` keeps as literals. A name added there changes
 * `Customer`, `customerIn` and `withoutTerms` together.
 */
type BesideCompanyField = (typeof besideCompany)[number]

/**
 * `allowAutoDeduct` exists both on the company and in its terms. `Omit` drops the company's first,
 * so that the form's field has the type of the agreed one.
 */
export type Customer = Omit<LoadedCompany, BesideCompanyField> &
  Pick<CusRef, BesideCompanyField> &
  Pick<BesideCompany, 'comInfo'>

/** The company has fields of the same names, which say what holds for its own customers. */
export function customerIn({ data, comInfo }: Answer): Customer {
  // With nothing agreed, the empty object lets the lines below run, and each term comes out
  // undefined.
  const cusRef = data.cusRef ?? {}
  // A pair is made even for a term that has no value, so it also displaces a company field of that
  // name.
  const terms = besideCompany.map((name) => [name, cusRef[name]])
  // No unit or group can be told by a 0.
  const { businessUnitId, groupId } = cusRef
  // Null, undefined and 0 all become the empty choice, while 7 or '7' stays as it came.
  const known = (id: unknown) => (Number(id) ? id : '')
  const places = { businessUnitId: known(businessUnitId), groupId: known(groupId) }
  // The order matters: terms spread after `data` win. If the company's own `allowAutoDeduct` is 1
  // and the agreed one 0, the record says 0. The signed-in user's company stays apart under
  // `comInfo`.
  return { ...data, ...Object.fromEntries(terms), cusRef: { ...cusRef, ...places }, comInfo }
}

/** With some customers nothing is agreed, like a subsidiary's: of the terms only what is entered is sent then. */
export function withoutTerms({ edit: { stored, typed } }: OpenForm<Customer>): object {
  // An id shows that terms exist already, so nothing is taken out of what is sent.
  if (stored['cusRef.refId']) return {}
  // Terms go by two kinds of name: those under `cusRef.`, and those that `customerIn` has lifted
  // to the top of the record.
  const isTerm = (name: string) =>
    name.startsWith('cusRef.') || besideCompany.some((each) => each === name)
  // `in` asks whether a name was entered, not what its value is, so a term set to 0 or emptied
  // still counts as entered. `comName` is no term and is never listed.
  const unsaid = Object.keys(stored).filter((name) => isTerm(name) && !(name in typed))
  // The names stay as keys with undefined, because a key that is merely absent would override
  // nothing when this object is laid over other values.
  return Object.fromEntries(unsaid.map((name) => [name, undefined]))
}

/** What is chosen may be offered no more; then it stays, under the name that it had. */
const withOwn =
  (load: () => Promise<Choice[] | string>, kind: 'businessUnit' | 'group') =>
  async (answer: Promise<Answer | undefined>): Promise<Choice[] | string> => {
    // Both are awaited side by side: the choices alone can't tell which unit or group the customer
    // has, nor its name.
    const [offered, known] = await Promise.all([load(), answer])
    // A string is the reason why loading failed, and is handed on in place of choices.
    if (typeof offered === 'string') return offered
    const { [`${kind}Id`]: id, [`${kind}Name`]: name = '' } = known?.data?.cusRef ?? {}
    // Compared as text, so that 5 and '5' are the same choice and none is offered twice.
    const isOffered = offered.some(({ value }) => String(value) === String(id))
    // With 1 and 2 offered and 5 stored, 5 is appended under its stored name. An id that is 0,
    // empty or missing adds nothing.
    return Number(id) && !isOffered ? [...offered, { value: id, text: name }] : offered
  }

/**
 * The stored value is the ratio times 100: 150 reads "1 : 1.5" and 200 reads "1 : 2".
 */
const ratios = (): Choice[] =>
  [150, 180, 200, 220, 250, 300].map((value) => ({ value, text: `1 : ${value / 100}` }))

const washing = forCompanies('01')

/**
 * Some names stand here twice, once for each screen, because the rules differ: the group is
 * required only when editing, the ratio only when adding. The payment notice even changes its
 * name, from `cusRef.msgState` when adding to `msgState` when editing.
 */
export const customerFields = (): Field<Customer>[] => [
  unseen('comId'),
  unseen('comType', { on: ['add'], preset: '02' }),
  unseen('checkState', { on: ['add'], preset: 1 }),
  unseen('cusRef.refId', { on: ['edit'] }),
  choice(
    'cusRef.businessUnitId',
    t('addCustomer.lblBusinessUnit'),
    withOwn(loadBusinessUnits, 'businessUnit'),
    { required: true },
  ),
  ...(['add', 'edit'] as const).map((screen) =>
    choice<Customer>(
      'cusRef.groupId',
      t('addCustomer.lblGroup'),
      withOwn(loadCustomerGroups, 'group'),
      { on: [screen], required: screen === 'edit' },
    ),
  ),
  text('credentialName', t('editCustomer.lblCredentialName'), {
    on: ['edit'],
    hint: t('editCustomer.txtCredentialName'),
    max: 100,
    required: true,
  }),
  text('comName', t('addCustomer.lblComName'), { on: ['add'], max: 100, required: true }),
  text('comName', t('editCustomer.lblComName'), { on: ['edit'], max: 100, required: true }),
  ...contactFields<Customer>(),
  choice(
    'cusRef.corpState',
    t('editCustomer.lblCorpState'),
    [
      { value: 0, text: t('editCustomer.optProspect') },
      { value: 3, text: t('editCustomer.optSigned') },
      { value: 6, text: t('editCustomer.optEnded') },
    ],
    { on: ['edit'], always: true },
  ),

  section(t('addCustomer.grpTerms'), washing),
  radio('billWorkOrderType', t('addCustomer.lblBillWorkOrderType'), billedOrders(), { preset: 1 }),
  radio('customerType', t('addCustomer.lblCustomerType'), payTypes(), { preset: 1 }),
  radio(
    'cusRef.deductionPayType',
    t('showCustomer.lblDeductionPayType'),
    [
      { value: 0, text: t('showCustomer.optDeductionType0') },
      { value: 1, text: t('showCustomer.optDeductionType1') },
    ],
    { preset: 0, when: isPrepaid },
  ),
  amount('cusRef.deductionDayAmount', t('showCustomer.lblDeductionDayAmount'), {
    // Both tests are needed: a customer switched to monthly payment may still have 1 as its
    // deduction type.
    when: (values) => isPrepaid(values) && isCode(values['cusRef.deductionPayType'], 1),
  }),
  amount('contractAmount', t('showCustomer.lblContractAmount')),
  amount('cusRef.minBillAmount', t('showCustomer.lblMinBillAmount')),
  ...(['add', 'edit'] as const).map((screen) =>
    choice<Customer>('cusRef.sendProductRatio', t('addCustomer.lblRatio'), ratios(), {
      on: [screen],
      required: screen === 'add',
    }),
  ),

  section(t('addCustomer.grpRights'), washing),
  toggle('cusRef.msgState', t('addCustomer.lblPaymentNotice'), { on: ['add'] }),
  toggle('msgState', t('addCustomer.lblPaymentNotice'), { on: ['edit'] }),
  toggle('cusRef.showInventory', t('addCustomer.lblInventoryView')),
  toggle('contractPersonSignFlag', t('editCustomer.lblContractPersonSignFlag')),
  toggle('allowAutoDeduct', t('editCustomer.lblAutoDeduct'), {
    on: ['edit'],
    // This asks the signed-in user's own company, not the customer, whether it may reduce
    // deliveries at all.
    when: (values) => isCode(values['comInfo.allowAutoDeduct'], 1),
  }),
  toggle('cusRef.allowRoomSale', t('addCustomer.lblRoomSale')),

  section('', { on: ['edit'], ...forCompanies('03') }),
  toggle('cusRef.rebateFlag', t('editCustomer.lblRebateFlag')),

  section(t('addCustomer.grpRooms'), washing),
  count('roomOneQty', t('addCustomer.lblRoomOne')),
  count('roomTwoQty', t('addCustomer.lblRoomTwo')),
  count('roomThreeQty', t('addCustomer.lblRoomThree')),
  count('bedQty', t('addCustomer.lblBedQty')),

  section(''),
  ...addressFields<Customer>({ label: t('addCustomer.lblAddress') }),
]

/**
 * Reads the lifted `customerType`, not the one under `cusRef`, so it follows what is chosen in the
 * form.
 */
function isPrepaid({ customerType }: { customerType?: string }): boolean {
  return isCode(customerType, 2)
}
