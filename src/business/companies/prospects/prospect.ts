import { phoneLink } from '#blocks/record'
import { amount, count, type Field, text, unseen, warning } from '#blocks/recordScreen'
import { type RecordState, t } from '#runtime'

export interface ComBookCustomer {
  id: number
  /** The washing company that the platform has given it to; 0 until then. */
  comId: number
  comName: string
  cusComName: string
  legalName: string
  tel: string
  address: string
  roomQty: number
  bedQty: number
  washingPrice: number
  /** Of whom to ask for there. */
  staffTel: string
  /** 1 once one of the company's salespeople looks after it. */
  refState: number
  refStateName: string
  refStaffName: string
  /** How far the talks are: 2 begun, 3 signed, 4 given up. Before them there may be none. */
  bookState?: number
  bookStateName: string
  /** Who filed it. */
  nickname: string
  /** The customer that it has become. */
  bindCusComName: string
  createTime: string
  /** Others may file it from then on. */
  expiredTime: string
  state: RecordState
}

type ProspectField = Field<ComBookCustomer>

interface Options {
  /** Runs when a name was entered. */
  named?: ProspectField['changed']
  /** The platform sees to which company it was given. */
  isPlatform?: boolean
}

const label = (key: string) => t(`comBookCustomer.${key}`)

/** What the platform and the washing company add. */
const told = { on: ['show' as const] }
/** For lists alone. */
const listed = { on: [] }

/** A number that can be called, be it a landline's. */
const phone = (name: 'tel' | 'staffTel', label: string): ProspectField => ({
  ...text<ComBookCustomer>(name, label),
  read: (values) => phoneLink(values[name]),
})

export const prospectFields = ({ named, isPlatform }: Options = {}): ProspectField[] => [
  warning(label('lblTip'), { on: ['add'] }),
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  text('comName', label('lblComName'), isPlatform ? told : listed),
  text('bindCusComName', label('lblBindCusComName'), listed),
  text('cusComName', label('lblCustomer'), { required: true, changed: named }),
  text('legalName', label('lblLegal'), {
    required: true,
    changed: named,
    hint: label('txtLegal'),
  }),
  phone('tel', label('lblTel')),
  text('address', label('lblAddr'), { on: ['add', 'edit'] }),
  text('refStateName', label('lblRefState'), told),
  text('createTime', label('lblCreateTime'), listed),
  text('expiredTime', label('lblExpiredTime'), told),
  text('bookStateName', label('lblBookState'), listed),
  count('roomQty', label('lblRoomQty')),
  count('bedQty', label('lblBedQty')),
  amount('washingPrice', label('lblWashingPrice')),
  phone('staffTel', label('lblStaffTel')),
  text('nickname', label('lblCreateStaff'), told),
  text('refStaffName', label('lblStaff'), told),
]
