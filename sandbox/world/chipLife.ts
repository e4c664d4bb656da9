// The life of a piece of linen, told by the records that name its chip.
import { chipsOn, linesOf } from './deliveryNotes'
import type { Chip } from './linen'
import type { WorkOrder } from './newWorkOrder'
import type { World } from './world'

export type StepKind =
  | 'booked' // into a storage
  | 'moved' // there from another
  | 'returned' // there from a customer
  | 'collected'
  | 'reclaimed' // back at the laundry without a collection
  | 'washed' // and checked in
  | 'sent'
  | 'missing' // where a delivery was counted when it arrived

export interface Step {
  time: string
  kind: StepKind
  /** 0 while it concerns no customer. */
  cusComId: number
  /** The work order that brought it about. */
  order?: WorkOrder
}

const receiptKinds = { 0: 'booked', 1: 'moved', 2: 'returned', 4: 'booked' } as const

/** Answers the steps of any piece, the oldest first; there always is one. */
export function livesOf(world: World): (chip: Chip) => [Step, ...Step[]] {
  const lives = new Map<string, Step[]>()
  const add = (chipCodes: string[], step: Step) => {
    for (const code of chipCodes) {
      const life = lives.get(code)
      if (life) life.push(step)
      else lives.set(code, [step])
    }
  }
  for (const { chipCodes, createTime: time, orderType, cusComId, state } of world.receipts.rows) {
    if (state === 1) add(chipCodes, { time, kind: receiptKinds[orderType], cusComId })
  }
  for (const { chipCodes, createTime: time, cusComId } of world.reclaims.rows) {
    add(chipCodes, { time, kind: 'reclaimed', cusComId })
  }
  for (const { chipCodes, createTime: time } of world.packs.rows) {
    add(chipCodes, { time, kind: 'washed', cusComId: 0 })
  }
  for (const note of world.notes.where(({ state }) => state === 1)) {
    const codes = linesOf(world, note).flatMap((line) => chipsOn(world, line))
    const { createTime: time, cusComId } = note
    const chipCodes = codes.map(({ chipCode }) => chipCode)
    add(chipCodes, { time, kind: 'sent', cusComId })
  }
  for (const order of world.workOrders.where(({ state }) => state === 1)) {
    const { chipCodes, createTime: time, cusComId, orderType } = order
    if (orderType === 0) {
      add(chipCodes, { time, kind: 'collected', cusComId, order })
      continue
    }
    const arrived = new Set(order.readCodes ?? chipCodes)
    const isHere = (code: string) => arrived.has(code)
    add(chipCodes.filter(isHere), { time, kind: 'sent', cusComId, order })
    const missing = chipCodes.filter((code) => !isHere(code))
    add(missing, { time, kind: 'missing', cusComId, order })
  }
  // What a hotel has had from the start was bought when everything else was.
  const bought: Step = { time: world.calendar.time(365, '10:20:00'), kind: 'booked', cusComId: 0 }
  return ({ chipCode }) => {
    const [first = bought, ...rest] = (lives.get(chipCode) ?? []).sort((a, b) =>
      a.time.localeCompare(b.time),
    )
    return first.kind === 'booked' ? [first, ...rest] : [bought, first, ...rest]
  }
}
