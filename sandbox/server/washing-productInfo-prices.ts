// /washing/productInfo/…: the prices agreed with a customer, or with one of its departments, and what it is owed.
import type { ProductInfo } from '#business/products'
import { now } from '../world/calendar'
import { newProduct, pricedFor, productFor } from '../world/linen'
import { mergeCustomerProducts } from '../world/merging'
import { termsOf } from '../world/people'
import { type PriceFields, priceLate, readPrices, storedPrices } from '../world/prices'
import { type Calls, ok, type Request, refuse, save } from './call'
import { owedCustomers } from './statistics'

/**
 * One line of a customer's price table in the JSON of updateProductInfoBatch. An empty productId
 * means that the customer doesn't have the product yet; refProductId then tells which company
 * product it is made from.
 */
interface PriceRow {
  productId: number | ''
  refProductId: number
  washingPrice: string
  deductQty: string
  priceList: PriceFields[]
}

const missing = () => refuse('品类不存在！')

/**
 * Looks up by id, then checks company and state, so another company's product or one no longer in
 * state 1 is undefined to the callers, who answer missing(). The name lets updateState read two
 * products from one request.
 */
const find = ({ world, staff, params }: Request, name = 'productId'): ProductInfo | undefined => {
  const product = world.products.get(params.text(name))
  return product?.comId === staff.comId && product.state === 1 ? product : undefined
}

/** Those of the customer that is asked for, or of its department; of all of them, if so told. */
const productsOf = ({ world, staff, params }: Request, ofAllDepts = false): ProductInfo[] =>
  world.products
    .where(
      (each) =>
        each.state === 1 &&
        each.comId === staff.comId &&
        each.cusComId === params.number('cusComId') &&
        (ofAllDepts || each.cusDeptId === params.number('cusDeptId')),
    )
    .sort((a, b) => a.sort - b.sort)

/**
 * The company products that customer products are made from and refer to through refProductId.
 */
const ownProducts = ({ world, staff }: Request) =>
  world.companyProducts.where((each) => each.comId === staff.comId && each.state === 1)

/** Prices of a month to come leave the present ones as they are: no sandbox lives that long. */
const isLater = (month: string) => month.slice(0, 7) > now().slice(0, 7)

/**
 * A customer product keeps its own prices, department and sort beside the refProductId of its
 * company product. Both updates change prices in the same order: washingPrice and price together,
 * then priceLate with the product as it now stands, then priceList.
 */
export const customerPrices: Calls = {
  '/washing/productInfo/ajax/loadProductInfoListForManage': (request) => {
    const { params, world, staff } = request
    const cusComId = params.number('cusComId')
    const terms = termsOf(world, { comId: staff.comId, cusComId })
    if (!terms) return refuse('客户不存在！')
    // Without a cusDeptId in the request, the products of all the customer's departments are
    // listed.
    const products = productsOf(request, !params.has('cusDeptId'))
    // Whoever has none yet is offered the company's shared linen to begin with.
    const offered = ownProducts(request)
      .filter((each) => !products.length && each.workType === 0)
      .map((each) => pricedFor(each, cusComId, params.number('cusDeptId')))
    // At most one of the two lists has entries. The offered rows are not stored here; that happens
    // when updateProductInfoBatch receives them and finds no known product for them.
    return ok([...products, ...offered], {
      deptList: world.depts.where((each) => each.comId === staff.comId),
      cusRef: terms,
      cusInfo: world.companies.get(cusComId),
      cusDeptInfo: world.depts.get(params.text('cusDeptId')),
    })
  },

  '/washing/productInfo/ajax/loadProductInfo': (request) => {
    const product = find(request)
    if (!product) return missing()
    const { depts } = request.world
    // An id that finds no department gives an empty name, for the product as well as for a row of
    // its price list.
    const named = (id: number) => depts.get(id)?.deptName ?? ''
    return ok({
      ...product,
      cusDeptName: named(product.cusDeptId),
      priceList: product.priceList.map((row) => ({ ...row, deptName: named(row.deptId) })),
    })
  },

  '/washing/productInfo/ajax/saveProductInfo': save((request) => {
    const { params, world, staff } = request
    const productName = params.text('productName')
    if (!productName) return refuse('品类名称不能为空！')
    const { comId } = staff
    // A company product of the same name is reused. Otherwise one is added first, as the
    // customer's product needs a company product to refer to.
    const kind =
      ownProducts(request).find((each) => each.productName === productName) ??
      world.companyProducts.add(
        newProduct({ comId, productName, sort: ownProducts(request).length }),
      )
    const owner = { cusComId: params.number('cusComId'), cusDeptId: params.number('cusDeptId') }
    // Refuses a second product of the same kind for the same customer and department. It needs
    // kind.comProductId and so can only come after the kind is settled.
    if (productFor(world, owner, kind.comProductId)) return refuse('该客户已有此品类！')
    // Counted before the new product is added, so it gets the next position: 3 products present
    // give sort 3.
    const sort = productsOf(request).length
    return ok(world.products.add({ ...pricedFor(kind, owner.cusComId, owner.cusDeptId), sort }))
  }),

  '/washing/productInfo/ajax/updateProductInfo': (request) => {
    const { params, world } = request
    const product = find(request)
    if (!product) return missing()
    const aviliableDate = params.text('aviliableDate')
    // Name, department, owed count and date are stored at once, even when the prices are for a
    // later month.
    Object.assign(product, {
      productName: params.text('productName'),
      cusDeptId: params.number('cusDeptId'),
      oweCount: params.number('oweCount'),
      aviliableDate,
    })
    // Only the month counts: a date in the next month ends here with the prices unchanged, while
    // the last day of the present month goes on. An empty date sorts before every month and goes
    // on too.
    if (isLater(aviliableDate)) return ok()
    product.washingPrice = product.price = params.number('washingPrice')
    priceLate(world, product)
    product.priceList = storedPrices(world, readPrices(params), product.priceList)
    return ok()
  },

  '/washing/productInfo/ajax/updateProductInfoBatch': save((request) => {
    const { params, world, staff } = request
    const [cusComId, cusDeptId] = [params.number('cusComId'), params.number('cusDeptId')]
    const terms = termsOf(world, { comId: staff.comId, cusComId })
    if (!terms) return refuse('客户不存在！')
    const aviliableDate = params.text('aviliableDate')
    // Limited to the one department asked for, so a productId of another department is not taken
    // as known in the loop.
    const known = productsOf(request)
    const rows: PriceRow[] = JSON.parse(params.text('data'))
    for (const [sort, { productId, refProductId, ...row }] of rows.entries()) {
      const kind = world.companyProducts.get(refProductId)
      const old = known.find((each) => each.productId === productId)
      // Refused only when neither is found: a known product can be updated without its company
      // product. The check is also what lets the next line use kind! for a new one.
      if (!old && !kind) return missing()
      // The row's position becomes the sort of a new product only; a known one keeps the sort it
      // has.
      const product = old ?? world.products.add({ ...pricedFor(kind!, cusComId, cusDeptId), sort })
      Object.assign(product, { deductQty: Number(row.deductQty) || 0, aviliableDate })
      // A known product keeps its present prices until the later month, though its date and
      // deductQty are already replaced. A new one has no agreed price to keep and takes the row's
      // at once.
      if (old && isLater(aviliableDate)) continue
      product.washingPrice = product.price = Number(row.washingPrice)
      priceLate(world, product)
      product.priceList = storedPrices(world, row.priceList, product.priceList)
    }
    // The price type belongs to the terms with the customer, not to a single product. It is
    // written after the loop, so a row that ends in missing() leaves it unchanged.
    terms.priceType = params.number('priceType') === 1 ? 1 : 0
    return ok()
  }),

  '/washing/productInfo/ajax/updateState': (request) => {
    const [from, into] = [find(request, 'oldProductId'), find(request, 'newProductId')]
    if (!from || !into) return missing()
    if (from === into) return refuse('新品类与要删除的品类不能一样')
    // The old product is merged into the new one, so the order of the two arguments matters.
    mergeCustomerProducts(request.world, from, into)
    return ok()
  },

  '/washing/productInfo/ajax/loadByRefProductIdAndCusId': (request) =>
    ok(
      productsOf(request).find(
        (each) => each.refProductId === request.params.number('refProductId'),
      ),
    ),

  '/washing/productInfo/ajax/loadOweCustomers': ({ world, staff }) =>
    ok(owedCustomers(world, staff.comId).map((cusComId) => ({ cusComId }))),

  '/washing/productInfo/ajax/loadAllCustomerProductList': ({ params, world, staff }) =>
    ok(
      world.cusRefs
        .where((each) => each.comId === staff.comId)
        .map(({ cusComId }) => ({
          cusInfo: world.companies.get(cusComId),
          productList: world.products
            .where((each) => each.cusComId === cusComId && each.comId === staff.comId)
            .filter((each) => each.state === 1)
            .filter(
              (each) => !params.has('cusDeptId') || each.cusDeptId === params.number('cusDeptId'),
            ),
        })),
    ),
}
