// /washing/companyProductInfo/…: the catalogue in which a company changes its products and their prices.
import type { CompanyProductInfo } from '#business/products'
import { newProduct } from '../world/linen'
import { mergeProducts } from '../world/merging'
import { type PriceFields, readPrices, storedPrices } from '../world/prices'
import { type Calls, ok, type Request, refuse, save } from './call'

/**
 * One line of the edited table, as it arrives in the JSON of updateProductInfoBatch. Prices come
 * as text and are turned into numbers there. An empty comProductId matches no product and so leads
 * to a new one.
 */
interface CatalogueRow {
  comProductId: number | ''
  productName: string
  washingPrice: string
  costPrice?: string
  refSysProductId: number | ''
  priceList: PriceFields[]
  sort: number
}

const missing = () => refuse('品类不存在！')

/**
 * The products of the staff's own company in state 1, by sort. As find searches here, a product of
 * another company or in another state counts as missing.
 */
const catalogueOf = ({ world, staff }: Request) =>
  world.companyProducts
    .where((each) => each.comId === staff.comId && each.state === 1)
    .sort((a, b) => a.sort - b.sort)

/**
 * Gives undefined for an id outside the catalogue, which the callers answer with missing(). The
 * name lets updateState read its second product from the parameter 'id'.
 */
const find = (request: Request, name = 'comProductId'): CompanyProductInfo | undefined => {
  const id = request.params.number(name)
  return catalogueOf(request).find((each) => each.comProductId === id)
}

const deptsOf = ({ world, staff }: Request) =>
  world.depts.where((each) => each.comId === staff.comId)

/**
 * When the id finds no template, sysProductId and price fall back to 0, workType is 1 and the name
 * stays empty for the caller to fill in. Otherwise the template's own fields in kind come after
 * the defaults and replace them, and its price becomes costPrice.
 */
const fromTemplate = ({ world, staff }: Request, id: unknown) => {
  const { sysProductId = 0, price = 0, ...kind } = world.templates.get(id) ?? {}
  return newProduct({
    comId: staff.comId,
    productName: '',
    workType: sysProductId ? 0 : 1,
    ...kind,
    costPrice: price,
    refSysProductId: sysProductId,
  })
}

/**
 * In the list a pageSize of 0 becomes undefined, so that slice returns the entire catalogue rather
 * than none of it.
 */
export const companyCatalogue: Calls = {
  '/washing/companyProductInfo/ajax/loadProductInfoList': (request) =>
    ok(catalogueOf(request).slice(0, request.params.number('pageSize') || undefined), {
      deptList: deptsOf(request),
      comInfo: request.world.companies.get(request.staff.comId),
    }),

  '/washing/companyProductInfo/ajax/loadProductInfo': (request) => {
    const product = find(request)
    if (!product) return missing()
    return ok(product, { deptList: deptsOf(request), priceList: product.priceList })
  },

  '/washing/companyProductInfo/ajax/updateProductInfo': (request) => {
    const { params, world } = request
    const product = find(request)
    if (!product) return missing()
    product.productName = params.text('productName')
    // Without a price in the request both fields stay as they are; with one they are kept equal.
    if (params.has('price')) product.washingPrice = product.price = params.number('price')
    const prices = readPrices(params)
    // A request without prices leaves the stored list in place instead of emptying it.
    if (prices.length) product.priceList = storedPrices(world, prices, product.priceList)
    return ok()
  },

  '/washing/companyProductInfo/ajax/updateProductInfoBatch': save((request) => {
    const { params, world, staff } = request
    const rows: CatalogueRow[] = JSON.parse(params.text('data'))
    // The names of all rows are checked before the first is written, so a blank name in row 3
    // keeps rows 1 and 2 from being changed as well.
    if (rows.some((row) => !row.productName.trim())) return refuse('品类名称不能为空！')
    const known = catalogueOf(request)
    for (const { comProductId, productName, priceList, washingPrice, costPrice, ...row } of rows) {
      // A row that matches nothing in the catalogue adds a product, from the template in
      // refSysProductId or blank if that finds none. The row's own fields are then written over
      // it.
      const product =
        known.find((each) => each.comProductId === comProductId) ??
        world.companyProducts.add(fromTemplate(request, row.refSysProductId))
      // Text that is no number counts as 0: 'abc' gives NaN, and NaN || 0 is 0.
      const price = Number(washingPrice) || 0
      Object.assign(product, { productName, washingPrice: price, price, sort: row.sort })
      // A row without costPrice keeps the present one, or the template's for a new product,
      // whereas an empty text sets it to 0.
      if (costPrice !== undefined) product.costPrice = Number(costPrice) || 0
      product.priceList = storedPrices(world, priceList, product.priceList)
    }
    const priceType = params.number('priceType') === 1 ? 1 : 0
    Object.assign(world.companies.get(staff.comId)!, { priceType })
    return ok()
  }),

  '/washing/companyProductInfo/ajax/updateProductInfoSort': save(({ params, world }) => {
    // The position in the list becomes the sort: ids 7, 3 and 9 get 0, 1 and 2. An id that finds
    // nothing is skipped but still uses up its position.
    for (const [sort, id] of params.list('comProductId').entries()) {
      const product = world.companyProducts.get(id)
      if (product) product.sort = sort
    }
    return ok()
  }),

  '/washing/companyProductInfo/ajax/updateState': save((request) => {
    const [from, into] = [find(request), find(request, 'id')]
    if (!from || !into) return missing()
    if (from === into) return refuse('新品类与要删除的品类不能一样')
    mergeProducts(request.world, from, into)
    return ok()
  }),

  '/washing/companyProductInfo/ajax/updateStateOnly': save((request) => {
    const product = find(request)
    if (!product) return missing()
    // The row stays in the table and only its state changes. The customers' products that refer to
    // it follow, so that lists asking for state 1 drop both.
    product.state = 3
    const { world } = request
    for (const each of world.products.where((one) => one.refProductId === product.comProductId)) {
      each.state = 3
    }
    return ok()
  }),

  '/washing/companyProductInfo/ajax/saveTempProductInfo': save((request) => {
    const { params, world } = request
    for (const id of params.list('productId')) {
      if (!world.templates.get(id)) return refuse('系统品类不存在！')
      // Positions start at 0, so the size of the catalogue is the next free one: with 4 products
      // present the new one gets 4. It is read inside the loop because the catalogue can grow with
      // each round.
      const sort = catalogueOf(request).length
      world.companyProducts.add({ ...fromTemplate(request, id), sort })
    }
    return ok()
  }),

  '/washing/companyProductInfo/ajax/loadProductsPriceList': ({ params, world }) =>
    ok(undefined, {
      prices: params
        .list('comProductId')
        .map((id) => world.companyProducts.get(id)?.priceList ?? []),
    }),

  '/sys/sysProductTemplate/ajax/loadNotAddedList': (request) => {
    // A template counts as adopted only while a product in the catalogue refers to it. Once that
    // product goes to state 3, the template is listed again.
    const adopted = new Set(catalogueOf(request).map((each) => each.refSysProductId))
    return ok(request.world.templates.where((each) => !adopted.has(each.sysProductId)))
  },
}
