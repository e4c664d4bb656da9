// Linen that moves from one storage of a company to another. On its way it lies in neither of them.
import type {
  StorageInfo,
  StorageTransferDetail,
  StorageTransferOrderInfo,
} from '#business/storages'
import { type Calendar, now } from './calendar'
import { chipsToGo } from './leaving'
import type { Linen } from './linen'
import type { People, Person } from './people'
import { changeLoose, newReceipt, type Receipts, receivedLine } from './receipts'
import { Table } from './table'

interface TransferLine extends StorageTransferDetail {
  /** Of the pieces on their way; the others have none. */
  chipCodes: string[]
}

export interface Transfer extends StorageTransferOrderInfo {
  storageTransferOrderDetailList: TransferLine[]
}

export interface Transfers {
  transfers: Table<Transfer, 'id'>
}

type Goods = Linen & Receipts

const stateNames = ['待调出', '待入库', '已入库']

function putInto(transfer: Transfer, orderState: Transfer['orderState']) {
  Object.assign(transfer, { orderState, orderStateName: stateNames[orderState] })
}

export function planTransfer(
  { transfers }: Transfers,
  out: StorageInfo,
  into: StorageInfo,
  lines: StorageTransferDetail[],
  { note = '', createTime = now() } = {},
): Transfer {
  return transfers.add({
    outStorageId: out.storageId,
    outStorageName: out.storageName,
    inStorageId: into.storageId,
    inStorageName: into.storageName,
    sourceType: 0,
    orderState: 0,
    orderStateName: stateNames[0]!,
    qty: lines.reduce((sum, { qty }) => sum + qty, 0),
    note,
    createTime,
    state: 1,
    storageTransferOrderDetailList: lines.map((line) => ({ ...line, chipCodes: [] })),
  })
}

/** The goods leave their storage. Answers the line of which there isn't enough, with nothing changed. */
export function sendOut(world: Goods, transfer: Transfer): StorageTransferDetail | undefined {
  const { outStorageId, storageTransferOrderDetailList: lines } = transfer
  const codes = lines.map(({ refProductId, qty }) =>
    chipsToGo(world, outStorageId, refProductId, qty),
  )
  const short = codes.indexOf(undefined)
  if (short >= 0) return lines[short]
  for (const [index, line] of lines.entries()) {
    line.chipCodes = codes[index]!
    changeLoose(world, outStorageId, line.refProductId, line.chipCodes.length - line.qty)
    for (const code of line.chipCodes) {
      Object.assign(world.chips.get(code)!, { storageId: 0, place: 'under way' })
    }
  }
  putInto(transfer, 1)
  return undefined
}

/** What was sent out lies in this storage now. Pieces that somebody has booked in elsewhere meanwhile stay there. */
function unload(world: Goods, storageId: number, lines: TransferLine[]) {
  for (const { refProductId, qty, chipCodes } of lines) {
    changeLoose(world, storageId, refProductId, qty - chipCodes.length)
    for (const code of chipCodes) {
      const chip = world.chips.get(code)!
      if (!chip.storageId && chip.state === 1) Object.assign(chip, { storageId, place: 'storage' })
    }
  }
}

export function bookTransferIn(
  world: Goods,
  staff: Pick<Person, 'comId' | 'nickname'>,
  transfer: Transfer,
  createTime = now(),
) {
  const { inStorageId: storageId, storageTransferOrderDetailList: lines } = transfer
  unload(world, storageId, lines)
  putInto(transfer, 2)
  const detailList = lines.map(({ refProductId, qty }) =>
    receivedLine(world.companyProducts.get(refProductId)!, qty),
  )
  const chipCodes = lines.flatMap((line) => line.chipCodes)
  return world.receipts.add(
    newReceipt(staff, {
      storageId,
      detailList,
      chipCodes,
      orderType: 1,
      sourceType: 0,
      createTime,
    }),
  )
}

/** What is on its way goes back. What has arrived stays where it is: then the answer is false. */
export function cancelTransfer(world: Goods, transfer: Transfer): boolean {
  const { orderState, outStorageId, storageTransferOrderDetailList: lines } = transfer
  if (orderState === 2) return false
  if (orderState === 1) unload(world, outStorageId, lines)
  transfer.state = 3
  return true
}

/** Each company has one transfer planned, two on their way and one booked in, of goods that were bought for it. */
export function makeTransfers({ cast }: People, world: Goods, calendar: Calendar): Transfers {
  const known: Transfers = { transfers: new Table<Transfer, 'id'>('id', 1401) }
  for (const { comId } of [cast.laundry, cast.maker]) {
    const [main, second] = world.storages.where((each) => each.comId === comId)
    const goods = world.companyProducts.where((each) => each.comId === comId && each.workType === 1)
    const transfer = (out: StorageInfo, into: StorageInfo, kind: number, qty: number) => {
      const { comProductId: refProductId, productName } = goods[kind]!
      const createTime = calendar.time(known.transfers.rows.length % 5, '10:25:00')
      changeLoose(world, out.storageId, refProductId, qty)
      return planTransfer(known, out, into, [{ refProductId, productName, qty }], { createTime })
    }
    sendOut(world, transfer(main!, second!, 0, 40))
    sendOut(world, transfer(second!, main!, 1, 120))
    transfer(main!, second!, 2, 30)
    const arrived = transfer(main!, second!, 1, 60)
    sendOut(world, arrived)
    bookTransferIn(world, { comId, nickname: '' }, arrived, arrived.createTime)
  }
  return known
}
