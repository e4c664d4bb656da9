// /company/contractOrderInfo/ajax/save…: delivery notes are made by chips, by hand, or for a supply order.
import type { CompanyProductInfo } from '#business/products'
import type { World } from '../world'
import { now } from '../world/calendar'
import { countForOrder, issue, type NewNote, type WantedLine, wanted } from '../world/deliveryNotes'
import type { Chip } from '../world/linen'
import type { Note } from '../world/notes'
import { distinct, sortByProduct } from '../world/register'
import { beginSigning, washingContract } from '../world/signing'
import { groupBy } from '../world/table'
import { type Answer, ask, type Calls, ok, type Request, refuse, save } from './call'
import { tellNote } from './contractOrders'
import type { Params } from './params'

/**
 * Only storages of the user's own company with state 1 count. Without a `storageId` in the form
 * the first of them is taken. An id that is not among them gives undefined rather than another
 * storage, so a caller has to refuse before it uses the result.
 */
const storageOf = ({ params, staff, world }: Request): number | undefined => {
  const own = world.storages.where(({ comId, state }) => comId === staff.comId && state === 1)
  const isAsked = (id: number) => !params.has('storageId') || id === params.number('storageId')
  return own.find(({ storageId }) => isAsked(storageId))?.storageId
}

/** What a form says of the note itself. */
export const headOf = (params: Params): Omit<NewNote, 'storageId'> => ({
  cusComId: params.number('cusComId'),
  cusDeptId: params.number('cusDeptId'),
  cusCredentialName: params.text('cusCredentialName'),
  feeFlag: params.number('feeFlag') === 1 ? 1 : 0,
  note: params.text('note'),
})

interface SentLine {
  productId: number
  count: number
  /** Of those, what the form says that was read. */
  scanned: number
  /**
   * Undefined if the form has no price field for the line, which is different from a price of 0
   * that was sent.
   */
  price: number | undefined
}

/** `contractOrderDetailList[0].productId` and so on; lines of which nothing goes out are none. */
export function sentLines(params: Params, counted: 'realQty' | 'qty'): SentLine[] {
  const lines: SentLine[] = []
  const name = (field: string) => `contractOrderDetailList[${lines.length}].${field}`
  // The index in `name` is the number of lines read so far, so each push moves on to the next row
  // and the first missing index ends the loop. Rows with a count of 0 have to be pushed as well
  // and are dropped only at the end; skipped in here, they would leave the index where it is and
  // the loop would never end.
  while (params.has(name('productId'))) {
    lines.push({
      productId: params.number(name('productId')),
      count: params.number(name(counted)),
      scanned: params.number(name(params.has(name('scanCount')) ? 'scanCount' : 'qty')),
      price: params.has(name('price')) ? params.number(name('price')) : undefined,
    })
  }
  return lines.filter(({ count }) => count > 0)
}

/** On notes for supply orders products go by their template, which the maker has as a product of its own. */
function productNamed(world: World, comId: number, id: number): CompanyProductInfo | undefined {
  const own = world.companyProducts.get(id)
  // An id that belongs to a product of another company ends the search here. The template is tried
  // only for ids that are no company product at all.
  if (own) return own.comId === comId ? own : undefined
  return world.companyProducts.find((each) => each.comId === comId && each.refSysProductId === id)
}

/**
 * A chip belongs to a product directly or through a shared template. A `refSysProductId` of 0
 * means no template, and without that check all products lacking one would match each other's
 * chips.
 */
const isUnder = (product: CompanyProductInfo) => (chip: Chip) =>
  chip.productId === product.comProductId ||
  (product.refSysProductId !== 0 && chip.refSysProductId === product.refSysProductId)

/** Makes the note, and sends its receipt for signing where the customer signs electronically. */
function issueNote(request: Request, given: NewNote, lines: WantedLine[]): Answer {
  const { world, staff } = request
  const note = issue(world, staff, given, lines)
  // `issue` gives back either the note or something that names the product in short supply. Only a
  // note has `orderState`, so that field tells the two apart, and signing is not begun for a note
  // that was not made.
  if (!('orderState' in note)) return refuse(`${note.productName}库存不足！`)
  const signs = washingContract(world, note.comId, note.cusComId)?.contractType === 1
  if (signs) beginSigning(world, note)
  return ok(tellNote(world, note), { extra: { sendSuccess: signs } })
}

const codesOf = (chips: Chip[]) => chips.map(({ chipCode }) => chipCode)

/** Read linen goes out. Pieces that are booked in elsewhere, or nowhere, need somebody's word. */
function saveRead(request: Request): Answer {
  const { params, staff, world } = request
  const storageId = storageOf(request)
  if (!storageId) return refuse('请选择仓库！')
  const given = { ...headOf(params), storageId, refFacOrderId: params.number('refFacOrderId') }
  if (!world.companies.get(given.cusComId)) return refuse('请选择客户！')

  const { kinds } = sortByProduct(world, distinct(params.split('chipIds')))
  const read = [...kinds.values()].flat()
  // The read chips fall into three groups without overlap: those not in any storage, those in
  // another storage than the chosen one, and the rest. `elsewhere` leaves out what `outed` has, so
  // that no chip is reported twice.
  const outed = read.filter(({ place }) => place !== 'storage')
  const elsewhere = read.filter((chip) => chip.storageId !== storageId && !outed.includes(chip))
  const reply = params.number('confirmOutFlag')
  // The question comes before anything is written, so the form can simply be sent again with
  // `confirmOutFlag`.
  if (elsewhere.length && !reply) {
    return ask(`有${elsewhere.length}个标签未入库到该仓库，是否允许出库？`, -3)
  }
  // Chips that are not in storage stay off the note whatever the reply is. Reply 2 also leaves
  // behind those of other storages, while with another reply they go along.
  const staying = reply === 2 ? [...outed, ...elsewhere] : outed
  let going = read.filter((chip) => !staying.includes(chip))

  // An older form has no lines for what was read, only what was counted by hand.
  const isCounted = params.has('refFacOrderId') || params.has('contractOrderDetailList[0].realQty')
  const lines: WantedLine[] = []
  for (const { productId, count, scanned, price } of sentLines(
    params,
    isCounted ? 'realQty' : 'qty',
  )) {
    const product = productNamed(world, staff.comId, productId)
    if (!product) return refuse('存在未知品类的布草，请先入库！')
    const isMine = isUnder(product)
    // The codes are picked before the chips are taken out of `going`, so a chip goes to the first
    // line that fits it and to no second one. Two lines for the same product therefore do not
    // issue a chip twice.
    const codes = codesOf(going.filter(isMine))
    going = going.filter((chip) => !isMine(chip))
    // In a counted form the count includes what the form took for read, so chips that do not go
    // out after all are subtracted: a count of 10 with 5 scanned and 3 going gives 10 - 2 = 8.
    // More chips than were scanned do not raise the count. In the older form the larger number
    // holds: a count of 3 with 5 chips gives 5.
    const realQty = isCounted
      ? count - Math.max(scanned - codes.length, 0)
      : Math.max(count, codes.length)
    if (realQty > 0) lines.push(wanted(product, codes, realQty, price))
  }
  // By now `going` holds only chips that no line has claimed. The older form gets a line for each
  // of their products; in a counted form they are left off the note.
  if (!isCounted) {
    for (const [id, pile] of groupBy(going, ({ productId }) => productId)) {
      lines.push(wanted(world.companyProducts.get(id)!, codesOf(pile)))
    }
  }
  if (!lines.length) return refuse('没有可以出库的布草！')
  const answer = issueNote(request, given, lines)
  // A refusal from `issueNote` is passed on as it is, since the chip lists below only make sense
  // beside a finished note.
  if (answer.state !== 0) return answer
  // The chips of other storages are named only after reply 1. The spread below keeps
  // `sendSuccess`, which `issueNote` has put into `extra`.
  const notInChips = reply === 1 ? codesOf(elsewhere) : []
  const told = { outedChips: codesOf(outed), notInChips }
  return { ...answer, extra: { ...(answer.extra as object), ...told } }
}

/** Without any goods: an entry that somebody keeps for the record. */
function saveBare(request: Request): Answer {
  const { params, staff, world } = request
  const cusComId = params.number('cusComId')
  const storageId = storageOf(request)
  if (!world.companies.get(cusComId) || !storageId) return refuse('请选择客户！')
  const orderDate = params.text('orderDate') || now().slice(0, 10)
  const given = { cusComId, storageId, orderDate, staffId: params.number('staffId'), sourceType: 0 }
  // With no lines the total cannot be added up from goods, so the number from the form is handed
  // over.
  const note = issue(world, staff, { ...given, totalQty: params.number('totalQty') }, [])
  return ok(note)
}

export const contractOrderSaves: Calls = {
  '/company/contractOrderInfo/ajax/saveContractOrderInfo': save((request) => {
    const { params } = request
    // Chips or a first product line are enough to count as goods. Without either, the note is made
    // by `saveBare`, which asks for no product.
    const hasGoods = params.has('chipIds') || params.has('contractOrderDetailList[0].productId')
    return hasGoods ? saveRead(request) : saveBare(request)
  }),

  '/company/contractOrderInfo/ajax/saveContractOrderInfoForFac': save((request) => {
    const { params, world, staff } = request
    const order = world.supplyOrders.get(params.text('refFacOrderId'))
    // An unknown order has no `comId` and so fails the same comparison as one of another company.
    // A form without `refFacOrderId` passes and makes an ordinary note.
    if (params.has('refFacOrderId') && order?.comId !== staff.comId) return refuse('订单不存在！')
    const answer = saveRead(request)
    // The order is counted only once the note exists, so a refusal or a question from `saveRead`
    // leaves it unchanged.
    if (answer.state !== 0 || !order) return answer
    countForOrder(world, world.notes.get((answer.data as Note).id)!, 1)
    return answer
  }),

  '/company/contractOrderInfo/ajax/saveManualContractOrderInfo': save((request) => {
    const { params, staff, world } = request
    const storageId = storageOf(request)
    if (!storageId) return refuse('请选择仓库！')
    const given = { ...headOf(params), storageId, sourceType: 0 }
    if (!world.companies.get(given.cusComId)) return refuse('请选择客户！')
    const { kinds } = sortByProduct(world, distinct(params.split('chipIds')))
    // The quantity is the one typed in; chips only add their codes, and those not in storage are
    // passed over. Unlike in `saveRead`, chips are matched by the product id alone and not by
    // template.
    const lines = sentLines(params, 'qty').map(({ productId, count, price }) => {
      const product = world.companyProducts.get(productId)
      const chips = (kinds.get(productId) ?? []).filter(({ place }) => place === 'storage')
      const codes = chips.map(({ chipCode }) => chipCode)
      return product?.comId === staff.comId ? wanted(product, codes, count, price) : undefined
    })
    // An unknown product, or one of another company, has become undefined above. A single such
    // line refuses the whole note, which is also what makes the cast below hold.
    if (!lines.length || lines.includes(undefined)) return refuse('请选择品类！')
    return issueNote(request, given, lines as WantedLine[])
  }),
}
