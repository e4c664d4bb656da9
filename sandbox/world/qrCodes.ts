// Printed QR codes, each for a piece of linen.
import type { SysQrCode } from '#business/chips/qrCodes'
import { type Calendar, now } from './calendar'
import type { Linen } from './linen'
import { Table } from './table'

export interface QrCodes {
  qrCodes: Table<SysQrCode, 'id'>
}

export const newCode = (id: string, createTime = now()): SysQrCode => ({
  id,
  chipCode: '',
  refComId: 0,
  state: 1,
  useState: 0,
  useTime: '',
  createTime,
  createUser: '',
  updateTime: '',
  updateUser: '',
})

/** Codes that nobody has yet, numbered onwards. */
export function issueCodes({ qrCodes }: QrCodes, quantity: number, time?: string): SysQrCode[] {
  // Counted before the first `put`, which makes the table longer. With 12 codes stored, the next
  // is QR00000013; were rows ever removed, numbers would come up again.
  const first = qrCodes.rows.length + 1
  return Array.from({ length: quantity }, (_, index) =>
    qrCodes.put(newCode(`QR${String(first + index).padStart(8, '0')}`, time)),
  )
}

/**
 * Binding a code again replaces its earlier `chipCode` and `useTime`.
 */
export function bindCode(code: SysQrCode, chipCode: string) {
  Object.assign(code, { chipCode, useState: 1, useTime: now() })
}

/** One sheet of labels; the first few are sewn on. */
export function makeQrCodes({ chips }: Linen, calendar: Calendar): QrCodes {
  const codes: QrCodes = { qrCodes: new Table<SysQrCode, 'id'>('id') }
  const pieces = chips.rows.slice(0, 3)
  const time = calendar.time(20, '09:00:00')
  for (const [index, code] of issueCodes(codes, 12, time).entries()) {
    const piece = pieces[index]
    // Of the 12 codes, only those at index 0 to 2 can have a piece. bindCode would stamp the
    // present here instead of the time of the sheet.
    if (piece) Object.assign(code, { chipCode: piece.chipCode, useState: 1, useTime: time })
  }
  return codes
}
