// /company/contractOrderInfo/ajax/load…: delivery notes in lists and one by one, for those who issue and who receive them.

import { countOfCustomer } from '../world/inventory'
import type { Note } from '../world/notes'
import { termsOf } from '../world/people'
import { receiptContract } from '../world/signing'
import { newestFirst } from '../world/table'
import { type Answer, type Calls, ok, page, type Request, refuse } from './call'
import { isToSign, mergedAway, missingNote, noteFor, ownNote, tellNote } from './contractOrders'
import { tellContract } from './contracts'
import type { Params } from './params'

/** Either date can stand alone. */
function isInTime({ orderDate }: Note, params: Params): boolean {
  const [from, to] = [params.text('startDate'), params.text('endDate')]
  // Dates are compared as text, which works as long as they are written year first with leading
  // zeros. An empty start sorts before everything and needs no check, whereas an empty end would
  // shut out every dated note.
  return from <= orderDate && (!to || orderDate <= to)
}

/** The newest first. */
function list({ world, params }: Request, isAsked: (note: Note) => boolean): Answer {
  // All conditions are applied before the list is cut into pages, so the page numbers fit the
  // filtered list. `tellNote` then runs only for the notes of the page that is sent.
  const found = newestFirst(
    world.notes.where((note) => note.state === 1 && isInTime(note, params) && isAsked(note)),
  )
  const { entities, ...pages } = page(found, params)
  return ok({ ...pages, entities: entities.map((note) => tellNote(world, note)) })
}

/** Whether a field is what was asked for, if anything was. */
const is = (params: Params, name: string, value: number) =>
  !params.has(name) || params.number(name) === value

export const contractOrderInfo: Calls = {
  '/company/contractOrderInfo/ajax/loadContractOrderInfoList': (request) => {
    const { params, staff } = request
    // An empty list of states means no restriction. `orderStates` and the single `orderState`
    // below apply together if both are sent.
    const states = params.split('orderStates').map(Number)
    // A `comId` of -1 opens the notes of all companies, but only to super staff. For everybody
    // else the value has no effect and the list stays with their own company.
    const everybody = params.number('comId') === -1 && staff.superStaff === 1
    // -1 asks for what nobody has claimed.
    const sender = params.number('staffId') === -1 ? 0 : params.number('staffId')
    return list(
      request,
      (note) =>
        (everybody || note.comId === staff.comId) &&
        (!params.has('staffId') || note.staffId === sender) &&
        (!states.length || states.includes(note.orderState)) &&
        is(params, 'workStaffId', note.staffId) &&
        is(params, 'cusComId', note.cusComId) &&
        is(params, 'orderType', note.orderType) &&
        is(params, 'orderState', note.orderState) &&
        is(params, 'mergeToOrderId', note.mergeToOrderId) &&
        is(params, 'storageId', note.storageId) &&
        is(params, 'refFacOrderId', note.refFacOrderId),
    )
  },

  /** What is addressed to the company. Merged notes come as one. */
  '/company/contractOrderInfo/ajax/loadContractOrderInfoListForCustomer': (request) => {
    const { params, staff } = request
    // State 4 asks for what is no longer to be signed; any other value, or none, asks for what
    // still is. The inequality below does both: a note is listed if exactly one of `isToSign` and
    // `isSigned` is true.
    const isSigned = params.number('orderState') === 4
    return list(
      request,
      (note) =>
        note.cusComId === staff.comId &&
        !note.mergeToOrderId &&
        isToSign(note) !== isSigned &&
        is(params, 'comId', note.comId),
    )
  },

  /** What somebody has made up or taken out. */
  '/company/contractOrderInfo/ajax/loadMyContractOrderInfoList': (request) => {
    const { params, staff } = request
    // Having created the note or being its driver is enough, so a note that somebody else has
    // claimed stays in the list of its creator.
    return list(
      request,
      (note) =>
        note.comId === staff.comId &&
        [note.createUser, note.staffId].includes(staff.staffId) &&
        is(params, 'cusComId', note.cusComId),
    )
  },

  '/company/contractOrderInfo/ajax/loadContractOrderInfo': (request) => {
    const note = ownNote(request, request.params.text('id'))
    return note ? ok(tellNote(request.world, note)) : refuse(missingNote)
  },

  '/company/contractOrderInfo/ajax/loadContractOrderInfoForCustomer': (request) => {
    const { world, params } = request
    const note = noteFor(request, params.text('id'))
    if (!note) return refuse(missingNote)
    const contract = receiptContract(world, note)
    // Without a receipt contract `contractInfo` is left out altogether instead of being sent
    // empty. `logList` is added here because the record for the customer shows the history of the
    // note too.
    return ok(
      { ...tellNote(world, note), logList: note.logList },
      { extra: contract ? { contractInfo: tellContract(request, contract) } : {} },
    )
  },

  '/company/contractOrderInfo/ajax/loadContractOrderInfoForSign': (request) => {
    const { world, params } = request
    const id = params.text('id')
    // `ownNote` is tried only if `noteFor` finds nothing, so a user whom either of the two lookups
    // accepts can go on. A merged note is refused afterwards, with a message of its own.
    const note = noteFor(request, id) ?? ownNote(request, id)
    if (!note) return refuse(missingNote)
    if (note.mergeToOrderId) return refuse(mergedAway(note))
    return ok(undefined, { extra: { cusRef: termsOf(world, note) } })
  },

  /** What a customer has got, and how much of it it still has. */
  '/company/contractOrderInfo/ajax/loadCusProductCountList': ({ world, staff, params }) => {
    const cusComId = params.number('cusComId')
    const counts = new Map<string, number>()
    const notes = world.notes.where(
      (note) => note.state === 1 && note.comId === staff.comId && note.cusComId === cusComId,
    )
    // Lines know their note only by `orderId`, so the ids of the notes that count are collected
    // first. Notes that were merged into another one are left out, and their lines with them.
    const ids = new Set(notes.filter((note) => !note.mergeToOrderId).map(({ id }) => id))
    for (const line of world.noteLines.where(
      ({ orderId, state }) => state === 1 && ids.has(orderId),
    )) {
      // The sum goes by product name and not by id: lines of 30 and 20 pieces under one name
      // become a single entry of 50, even if they belong to different products.
      counts.set(line.productName, (counts.get(line.productName) ?? 0) + line.realQty)
    }
    const held = countOfCustomer(world, cusComId)
    // Only names that occur in the delivered lines get a row. What the customer holds under other
    // names does not show up, and a name of which nothing is held gets a `systemQty` of 0.
    const data = [...counts].map(([name, cnt]) => ({
      name,
      cnt,
      systemQty: held
        .filter((each) => each.product_name === name)
        .reduce((sum, { invqty }) => sum + invqty, 0),
    }))
    return ok(data, { extra: { cusInfo: world.companies.get(cusComId) } })
  },
}
