// /washing/companyProductInfo/…: the kinds of linen that a company has.
import type { CompanyProductInfo, ProductTemplate } from '#business/products'
import { isStock } from '../world/inventory'
import { newProduct } from '../world/linen'
import { type Calls, ok, refuse, save } from './call'

/** Work types that only requests know: the platform's templates, and everything. */
const templatesOnly = 2
/**
 * Being larger than templatesOnly, it passes the test workType >= templatesOnly as well, so both
 * values bring templates along while 0 and 1 do not.
 */
const all = 3

/**
 * A company product, or a template, as it is offered to a customer that doesn't have it yet, and to whoever books linen in:
 * its price is what a piece costs to buy.
 */
const offered = ({ comProductId, ...product }: CompanyProductInfo) => ({
  ...product,
  price: product.costPrice,
  productId: '',
  refProductId: comProductId,
})
/**
 * Goes through newProduct to get the shape of a company product. refProductId stays empty because
 * no company product stands behind it; refSysProductId tells which template it came from.
 */
const offeredTemplate = ({ sysProductId, price, ...template }: ProductTemplate) => ({
  ...newProduct({ comId: 0, ...template, price, costPrice: price }),
  productId: '',
  refProductId: '',
  refSysProductId: sysProductId,
})

/**
 * Only saveProductInfo changes the world, and it runs inside save; the other calls build rows from
 * what they read.
 */
export const companyProductInfo: Calls = {
  '/washing/companyProductInfo/ajax/loadAllNotAddProductInfoList': ({ params, staff, world }) => {
    // An absent workType means everything. It has to be asked for with has, because 0 is a work
    // type of its own.
    const workType = params.has('workType') ? params.number('workType') : all
    const cusComId = params.number('cusComId')
    const cusDeptId = params.number('cusDeptId')
    // Only products in state 1 of exactly this department count as added, so a kind that another
    // department of the same customer has is still offered.
    const added = world.products
      .where(
        (each) => each.state === 1 && each.cusComId === cusComId && each.cusDeptId === cusDeptId,
      )
      .map((each) => each.refProductId)
    const own = world.companyProducts
      .where((each) => each.comId === staff.comId && each.state === 1)
      .sort((a, b) => a.sort - b.sort)
    const products = own.filter(
      (each) =>
        !added.includes(each.comProductId) && (workType === all || workType === each.workType),
    )
    const adopted = own.map((each) => each.refSysProductId)
    // A request for work type 0 or 1 gets company products alone, and an excludeSys of 1 drops the
    // templates in every case.
    const withTemplates = workType >= templatesOnly && params.number('excludeSys') !== 1
    // In the full list a template that the company has adopted is left out, so that the kind does
    // not appear twice. When templates alone are asked for, adopted ones come too.
    const templates = world.templates.where(
      (each) => workType === templatesOnly || !adopted.includes(each.sysProductId),
    )
    return ok([...products.map(offered), ...(withTemplates ? templates.map(offeredTemplate) : [])])
  },

  '/washing/companyProductInfo/ajax/saveProductInfo': save(({ params, staff, world }) => {
    const productName = params.text('productName')
    if (!productName) return refuse('品类名称不能为空！')
    const { comId } = staff
    // A workType other than 0 is stored as 1. The count for sort takes in products of every state:
    // 5 in state 1 and 2 in state 3 give the new one 7.
    return ok(
      world.companyProducts.add(
        newProduct({
          comId,
          productName,
          workType: params.number('workType') === 0 ? 0 : 1,
          sort: world.companyProducts.where((each) => each.comId === comId).length,
        }),
      ),
    )
  }),

  '/washing/companyProductInfo/ajax/loadStorageProductInfoList': ({ params, world }) => {
    // Stock is summed by company product: a chip counts as one piece, loose linen by its qty. With
    // 3 chips and a loose row of 20, systemQty is 23.
    const stock = new Map<number, number>()
    for (const chip of world.chips.where(isStock(params.number('storageId')))) {
      stock.set(chip.productId, (stock.get(chip.productId) ?? 0) + 1)
    }
    for (const { storageId, productId, qty } of world.loose.rows) {
      // Rows with qty 0 are skipped so that a product with nothing in the storage gets no entry in
      // the map, and therefore no row in the answer.
      if (storageId !== params.number('storageId') || !qty) continue
      stock.set(productId, (stock.get(productId) ?? 0) + qty)
    }
    return ok(
      [...stock].map(([productId, systemQty]) => {
        // The lookup goes by id whatever the state, so linen of a product in state 3 is still
        // listed as long as some of it lies in the storage.
        const { productName, spec, color, unit, ...more } = world.companyProducts.get(productId)!
        const { workType, refSysProductId, costPrice, salePrice } = more
        return {
          productId,
          productName,
          workType,
          spec,
          color,
          unit,
          refSysProductId,
          systemQty,
          costPrice,
          salePrice,
        }
      }),
    )
  },

  '/washing/companyProductInfo/ajax/findTemplateProductList': ({ world }) =>
    ok(
      world.templates.rows.map(
        ({ sysProductId, productName, spec, color, price: costPrice, salePrice }) => ({
          productId: sysProductId,
          productName,
          refSysProductId: sysProductId,
          spec,
          color,
          costPrice,
          salePrice,
        }),
      ),
    ),
}
