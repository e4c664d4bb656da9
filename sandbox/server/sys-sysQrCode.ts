// /sys/sysQrCode/…: printed QR codes and the chips that they stand for.
import { bindCode, issueCodes, newCode } from '../world/qrCodes'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import { spreadsheet } from './download'

/**
 * Issues QR codes as a spreadsheet, binds them to chips and keeps their records. Calls on a single
 * code look it up through `find`, which sees only codes in state 1; once `updateState` has set 3,
 * a code counts as missing for them and is left out of the list.
 */
const find = ({ params, world }: Request) => {
  const code = world.qrCodes.get(params.text('id') || params.list('id')[0])
  return code?.state === 1 ? code : undefined
}

const missing = () => refuse('二维码不存在！')

export const sysQrCode: Calls = {
  '/sys/sysQrCode/ajax/bindChipCode': (request) => {
    const code = find(request)
    if (!code) return missing()
    // Capitals make the comparison below independent of how a reader spells the chip's code.
    const codes = request.params.split('chipCode').map((each) => each.toUpperCase())
    if (codes.length !== 1) return refuse('请只读取一个标签！')
    const [chipCode = ''] = codes
    // Reading the same chip again passes; only a different one is refused.
    if (code.chipCode && code.chipCode !== chipCode) return refuse('二维码已经绑定其他标签！')
    bindCode(code, chipCode)
    return ok()
  },

  '/sys/sysQrCode/ajax/generateSysQrCodes': ({ params, world }) => {
    const quantity = params.number('qty')
    // Checked before the fraction is cut off: 1.9 issues one code, while 1000.5 is refused.
    if (quantity < 1 || quantity > 1000) return refuse('申请数量不正确！')
    const codes = issueCodes(world, Math.trunc(quantity))
    return spreadsheet('二维码', [['二维码'], ...codes.map(({ id }) => [id])])
  },

  '/sys/sysQrCode/ajax/loadSysQrCodeList': ({ params, world }) =>
    ok(
      page(
        world.qrCodes.where(
          ({ id, chipCode, state }) =>
            state === 1 &&
            id.includes(params.text('id')) &&
            chipCode.includes(params.text('chipCode')),
        ),
        params,
      ),
    ),

  '/sys/sysQrCode/ajax/loadSysQrCode': (request) => {
    const code = find(request)
    return code ? ok(code) : missing()
  },

  '/sys/sysQrCode/ajax/saveSysQrCode': save((request) => {
    if (find(request)) return refuse('二维码已经存在！')
    const sent = read(request)
    // `newCode` fills in what the request does not carry; the fields that were sent win.
    return ok(request.world.qrCodes.put({ ...newCode(sent.id), ...sent }))
  }),

  '/sys/sysQrCode/ajax/updateSysQrCode': (request) => {
    const code = find(request)
    return code ? ok(Object.assign(code, read(request))) : missing()
  },

  '/sys/sysQrCode/ajax/updateState': (request) => {
    const code = find(request)
    if (!code) return missing()
    code.state = 3
    return ok()
  },
}

/**
 * Gives all four fields each time, so an update overwrites the whole set. Any `useState` other
 * than 1 becomes 0.
 */
const read = ({ params }: Request) => ({
  id: params.text('id'),
  chipCode: params.text('chipCode'),
  refComId: params.number('refComId'),
  useState: params.number('useState') === 1 ? (1 as const) : (0 as const),
})
