import { type Field, text, toggle } from '#blocks/recordScreen'
import { type RecordState, t } from '#runtime'

export interface SysQrCode {
  /** What the printed code says. */
  id: string
  /** Empty until it is bound to a piece. */
  chipCode: string
  /** The company that uses it; 0 for any. */
  refComId: number
  state: RecordState | 0
  useState: 0 | 1
  useTime: string
  createTime: string
  createUser: string
  updateTime: string
  updateUser: string
}

const label = (key: string) => t(`sysQrCode.${key}`)

/** Who made a code and when is the server's to say. */
const told = { on: ['show' as const] }

export const qrCodeFields = (): Field<SysQrCode>[] => [
  text('id', label('lblId'), { required: true }),
  text('chipCode', label('lblChipCode')),
  text('refComId', label('lblRefComId'), { preset: 0 }),
  text('state', label('lblState'), told),
  toggle('useState', label('lblUseState')),
  text('useTime', label('lblUseTime'), told),
  text('createTime', label('lblCreateTime'), told),
  text('createUser', label('lblCreateUser'), told),
  text('updateTime', label('lblUpdateTime'), told),
  text('updateUser', label('lblUpdateUser'), told),
]
