// /storage/productInOrder/ajax/save…: linen comes into a storage.
import type { ProductInOrder } from '#business/storages'
import { collect } from '../world/collecting'
import { bookIn, countIn, receivedLine, takeBack } from '../world/receipts'
import { distinct, productChosen, sortByProduct } from '../world/register'
import { type Answer, type Calls, ok, type Request, refuse, save } from './call'

/** The company's own storage that is named; who names none means the main one. */
function storageOf({ params, staff, world }: Request): number | undefined {
  const own = world.storages.where(({ comId, state }) => comId === staff.comId && state === 1)
  // A storage that is named but not among the company's active ones gives undefined; it does not
  // fall back to the first.
  const storage = params.has('storageId')
    ? own.find(({ storageId }) => storageId === params.number('storageId'))
    : own[0]
  return storage?.storageId
}

const noStorage = () => refuse('请选择仓库！')

/** New linen of one product. What is registered already stays as it is, and is told. */
function receive(request: Request, ids: [own: number, template: number]): Answer {
  // The checks come before `bookIn`, so a refused request leaves no receipt behind. Codes,
  // product, storage and fresh chips are tested in that order, and the first that fails decides
  // the message.
  const { params, staff, world } = request
  const codes = distinct(params.split('chipIds'))
  if (!codes.length) return refuse('请先扫描标签！')
  const product = productChosen(world, staff.comId, ...ids)
  if (!product) return refuse('请选择品类！')
  const storageId = storageOf(request)
  if (!storageId) return noStorage()
  // Only the unbooked codes go on to the receipt. When none is left the request is refused, so no
  // empty receipt arises.
  const fresh = sortByProduct(world, codes).unbooked
  if (!fresh.length) return refuse('这些标签已经入库！')
  const { comProductId: productId, refSysProductId } = product
  const receipt = bookIn(
    world,
    staff,
    fresh,
    { productId, refSysProductId, storageId },
    {
      price: params.has('price') ? params.number('price') : undefined,
      note: params.text('note'),
    },
  )
  // If A, B and C were scanned and B is registered, `fresh` holds A and C, and B is told here.
  // Without such codes the extra field is left out altogether.
  const existsCodeList = codes.filter((code) => !fresh.includes(code))
  return ok(receipt, existsCodeList.length ? { extra: { existsCodeList } } : {})
}

export const productInOrderSaves: Calls = {
  '/storage/productInOrder/ajax/saveProductInOrder': save((request) => {
    const { params } = request
    return receive(request, [params.number('productId'), params.number('refSysProductId')])
  }),

  /** Makers name new linen by its template, and what comes in again by the product that it is. */
  '/storage/productInOrder/ajax/saveProductInOrderFac': save((request) => {
    const id = request.params.number('productId')
    // The request has a single number for the product, so it is offered both as the company's own
    // id and as the template's.
    return receive(request, [id, id])
  }),

  '/storage/productInOrder/ajax/saveProductInOrderByProductId': save((request) => {
    const { params } = request
    return receive(request, [params.number('productId'), params.number('refSysProductId')])
  }),

  '/storage/productInOrder/ajax/saveManualOrder': save((request) => {
    const { params, staff, world } = request
    const storageId = storageOf(request)
    if (!storageId) return noStorage()
    const detailList = []
    for (let index = 0; params.has(`detailList[${index}].productName`); index++) {
      const number = (name: string) => params.number(`detailList[${index}].${name}`)
      const ids = [number('productId'), number('refSysProductId')] as const
      const product = productChosen(world, staff.comId, ...ids)
      // One bad line refuses the whole order. Nothing has been written by then, because `countIn`
      // is called only after the loop.
      if (!product) return refuse('请选择品类！')
      if (number('qty') <= 0) return refuse(`请填写${product.productName}的数量！`)
      detailList.push(receivedLine(product, number('qty'), number('price')))
    }
    if (!detailList.length) return refuse('请选择品类！')
    return ok(countIn(world, staff, { storageId, detailList, note: params.text('note') }))
  }),

  '/storage/productInOrder/ajax/saveProductInOrderFromHotel': save((request) => {
    const { params, staff, world } = request
    const storageId = storageOf(request)
    if (!storageId) return noStorage()
    const codes = distinct(params.split('chipIds'))
    const { kinds, unknown } = sortByProduct(world, codes)
    // A single unknown code refuses the whole lot, and so does an empty list.
    if (!codes.length || unknown.length) return refuse('存在未入库的标签！')
    const customer = world.companies.get(params.text('cusComId'))
    // Values other than 1 count as 0, which means that no collection is recorded.
    const genWorkOrderFlag = params.number('genWorkOrderFlag') === 1 ? 1 : 0
    if (genWorkOrderFlag) {
      // The customer is required only for a collection. Otherwise an unknown one is written down
      // below as 0 with an empty name.
      if (!customer) return refuse('请选择客户！')
      const dept = world.depts.get(params.text('cusDeptId'))
      // The rest was collected before.
      const chips = [...kinds.values()].flat().filter(({ place }) => place === 'customer')
      // This is called before `takeBack`, while the filter above can still pick out the chips
      // whose place is the customer.
      collect(world, { customer, dept, chips, newCodes: [], staff: [staff], more: {} })
    }
    const given: Partial<ProductInOrder> = {
      cusComId: customer?.comId ?? 0,
      cusComName: customer?.comName ?? '',
      cusDeptId: params.number('cusDeptId'),
      cusDeptName: params.text('cusDeptName'),
      note: params.text('note'),
      genWorkOrderFlag,
    }
    // All the scanned codes are taken back, including those that the filter kept out of the
    // collection.
    return ok(takeBack(world, staff, codes, { storageId, ...given }))
  }),
}
