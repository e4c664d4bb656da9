// The linen of the sample world: its kinds, their prices, the storages, and every piece with a chip.
import type { ProductChipInfo } from '#business/chips'
import type { CompanyInfo } from '#business/companies'
import type { CompanyProductInfo, ProductInfo, ProductTemplate } from '#business/products'
import type { DeptInfo } from '#business/staff'
import type { StorageInfo } from '#business/storages'
import type { Chance } from './chance'
import { cents } from './money'
import type { People } from './people'
import { Table } from './table'

/** A piece of linen, with what only the server knows of it. */
export interface Chip extends ProductChipInfo {
  /** The customer that owns it; 0 for linen that the washing company lends to anybody. */
  cusComId: number
  /**
   * 0 unless the piece belongs to one department. It has to equal cusDeptId of the customer's
   * product, or countOfCustomer won't count the piece.
   */
  cusDeptId: number
  /**
   * Says where the piece is now, while storageId says which storage accounts for it. A piece at a
   * customer keeps its storageId and is counted there as out.
   */
  place:
    | 'storage' // clean, loose or in a pack
    | 'customer' // in use at the company `atComId`
    | 'washing' // collected there and not yet checked in
    | 'under way' // on a delivery that hasn't arrived
  /**
   * 0 when nobody wrote down who has it.
   */
  atComId: number
}

/**
 * A chip's productId is a comProductId, not the productId of a customer's row. A customer's row
 * leads to the same kind by its refProductId, so both meet at companyProducts.
 */
export interface Linen {
  templates: Table<ProductTemplate, 'sysProductId'>
  companyProducts: Table<CompanyProductInfo, 'comProductId'>
  products: Table<ProductInfo, 'productId'>
  storages: Table<StorageInfo, 'storageId'>
  chips: Table<Chip, 'chipCode'>
}

// name, size, colour, unit, washing price, buying price
const withChips = [
  ['1.8米床单', '240×270cm', '白', '条', 2.6, 68],
  ['1.8米被套', '220×240cm', '白', '条', 3.2, 126],
  ['枕套', '50×80cm', '白', '个', 0.6, 12],
  ['浴巾', '70×140cm', '白', '条', 1.3, 32],
  ['面巾', '35×75cm', '白', '条', 0.45, 9],
  ['地巾', '50×80cm', '白', '条', 0.8, 16],
  ['浴袍', '均码', '米白', '件', 3.5, 98],
] as const
/**
 * Kinds that get workType 1, no template and no chips below.
 */
const withoutChips = [
  ['台布', '直径240cm', '米白', '条', 4, 75],
  ['口布', '50×50cm', '酒红', '条', 0.4, 6],
  ['椅套', '', '米白', '个', 1.5, 28],
  ['毛毯', '200×230cm', '驼色', '条', 12, 180],
  ['窗帘', '', '', '公斤', 8, 0],
  ['工作服', '', '藏青', '套', 5, 110],
] as const
/** What the platform offers besides, and nobody has taken yet. */
const notTaken = [
  ['泳池巾', '90×180cm', '蓝白', '条', 58],
  ['婴儿床单', '70×140cm', '白', '条', 36],
  ['足疗巾', '60×120cm', '咖啡', '条', 18],
] as const

export function newProduct(
  given: Pick<CompanyProductInfo, 'comId' | 'productName'> & Partial<CompanyProductInfo>,
): Omit<CompanyProductInfo, 'comProductId'> {
  // What is given comes last and wins over the defaults. A product with only a washing price of
  // 5.5 gets 5.5 as its price too.
  return {
    spec: '',
    color: '',
    unit: '',
    workType: 1,
    refSysProductId: 0,
    washingPrice: 0,
    price: given.washingPrice ?? 0,
    costPrice: 0,
    salePrice: 0,
    oweCount: 0,
    defaultFlag: 0,
    sort: 0,
    state: 1,
    priceList: [],
    ...given,
  }
}

/** A company product as a customer begins to use it. */
export function pricedFor(
  product: CompanyProductInfo,
  cusComId: number,
  cusDeptId = 0,
): Omit<ProductInfo, 'productId'> {
  // Cost and sale price are taken out, so a customer's row never carries what the company pays for
  // the kind. The company's own key goes on as refProductId.
  const { comProductId, costPrice, salePrice, ...kind } = product
  return {
    ...kind,
    refProductId: comProductId,
    cusComId,
    cusDeptId,
    deductQty: 0,
    oweCount: 0,
    priceList: kind.priceList.map((row) => ({ ...row, refId: 0 })),
  }
}

/** What a customer calls a company product, at its own price. */
export const productFor = (
  { products }: Pick<Linen, 'products'>,
  { cusComId, cusDeptId }: Pick<ProductInfo, 'cusComId' | 'cusDeptId'>,
  comProductId: number,
): ProductInfo | undefined =>
  products.find(
    (each) =>
      each.cusComId === cusComId &&
      each.cusDeptId === cusDeptId &&
      each.refProductId === comProductId &&
      each.state === 1,
  )

/** The same; one that the customer hasn't had yet gets the company's usual price. */
export const customerProduct = (
  linen: Pick<Linen, 'products' | 'companyProducts'>,
  owner: Pick<ProductInfo, 'cusComId' | 'cusDeptId'>,
  comProductId: number,
): ProductInfo =>
  productFor(linen, owner, comProductId) ??
  linen.products.add(
    pricedFor(linen.companyProducts.get(comProductId)!, owner.cusComId, owner.cusDeptId),
  )

/**
 * Storages come first, then the company's products, the customers' rows made from them, and the
 * chips, which need both a product and a storage. All random numbers are drawn from one chance in
 * this order, so an extra draw early on changes every later discount and chip code.
 */
export function makeLinen(people: People, chance: Chance): Linen {
  const templates = new Table<ProductTemplate, 'sysProductId'>('sysProductId', 31)
  const companyProducts = new Table<CompanyProductInfo, 'comProductId'>('comProductId', 401)
  const products = new Table<ProductInfo, 'productId'>('productId', 5001)
  const storages = new Table<StorageInfo, 'storageId'>('storageId', 81)
  const chips = new Table<Chip, 'chipCode'>('chipCode')
  const linen = { templates, companyProducts, products, storages, chips }
  const { laundry, maker, payer, large, prepaid } = people.cast

  const storage = ({ comId, address }: CompanyInfo, storageName: string) =>
    storages.add({ comId, storageName, address, description: '', state: 1 })
  const mainStorage = storage(laundry, '主仓库')
  storage(laundry, '二号库')
  const scrapStorage = storage(laundry, '报废库')
  storage(large, '客房布草间')
  storage(payer, '布草间')
  const makerStorage = storage(maker, '成品库')
  storage(maker, '外租库')

  // Counts on across all calls of piecePrices, so no two price rows of either company share a
  // refId.
  let refId = 60001
  const piecePrices = ({ comId }: CompanyInfo, washingPrice: number) =>
    people.depts
      .where((dept) => dept.comId === comId && dept.deptType !== 2)
      .map(({ deptId }, index) => {
        // The share falls by three with each department: 12, 9, 6, 3. On a washing price of 2.6
        // the first gets 0.31 and the second 0.23. A fifth department would get 0 and a sixth less
        // than nothing.
        const percent = 12 - index * 3
        return { refId: refId++, deptId, percent, price: cents((washingPrice * percent) / 100) }
      })

  for (const owner of [laundry, maker]) {
    for (const [sort, kind] of [...withChips, ...withoutChips].entries()) {
      const [productName, spec, color, unit, washingPrice, costPrice] = kind
      // Works because the kinds with chips stand first in the joined list, so a position below
      // their number means one of them.
      const shared = sort < withChips.length
      const given = { productName, spec, color, unit, washingPrice, costPrice, sort }
      // Whole yuan: 68 gives 85, and 126 gives 157.5, rounded to 158.
      const salePrice = Math.round(costPrice * 1.25)
      const workType = shared ? 0 : 1
      // The laundry's turn adds the template and the maker's turn finds it by name, so both
      // companies refer to the same one. For kinds without chips this is false, and
      // refSysProductId becomes 0.
      const template =
        shared &&
        (templates.find((each) => each.productName === productName) ??
          templates.add({ productName, spec, color, unit, price: costPrice, salePrice }))
      companyProducts.add(
        newProduct({
          ...given,
          comId: owner.comId,
          salePrice,
          workType,
          refSysProductId: template ? template.sysProductId : 0,
          defaultFlag: sort === 0 ? 1 : 0,
          priceList: piecePrices(owner, washingPrice),
        }),
      )
    }
  }

  for (const [productName, spec, color, unit, price] of notTaken) {
    templates.add({ productName, spec, color, unit, price, salePrice: Math.round(price * 1.25) })
  }

  // Every customer has its own prices; a customer with departments has some kinds for one of them only.
  const own = companyProducts.where((each) => each.comId === laundry.comId)
  const room = own.filter((each) => each.workType === 0)
  // Blankets, curtains and overalls are in neither group, so no customer gets a row for them here.
  const table = own.filter((each) => /台布|口布|椅套/.test(each.productName))
  const give = (kinds: CompanyProductInfo[], cusComId: number, dept?: DeptInfo) => {
    // Drawn once per call, so one customer or department has the same discount on all its kinds.
    // The 1 stands twice to make the usual price likelier.
    const discount = chance.pick([0.9, 0.95, 1, 1, 1.1])
    for (const [sort, kind] of kinds.entries()) {
      const washingPrice = cents(kind.washingPrice * discount)
      const priced = pricedFor(kind, cusComId, dept?.deptId)
      // The spread comes first so that the discounted price and the place in this customer's own
      // list replace the company's.
      products.add({ ...priced, washingPrice, price: washingPrice, sort })
    }
  }
  for (const { cusComId } of people.cusRefs.where((each) => each.comId === laundry.comId)) {
    // The large hotel is left out because its two departments get their kinds separately below;
    // otherwise it would have rows for no department as well.
    if (cusComId !== large.comId) give([...room, ...table], cusComId)
  }
  // Relies on the order in which the departments were added: the first is the one for rooms, the
  // second the restaurant.
  const [rooms, restaurant] = people.depts.where((each) => each.comId === large.comId)
  give(room, large.comId, rooms)
  give(table, large.comId, restaurant)

  // One hotel has its overalls washed elsewhere.
  const elsewhere = people.cusRefs.find(
    (each) => each.cusComId === payer.comId && each.comId !== laundry.comId,
  )!
  const overalls = companyProducts.add(
    newProduct({ comId: elsewhere.comId, productName: '工作服', unit: '套', washingPrice: 5.5 }),
  )
  products.add(pricedFor(overalls, payer.comId))

  // Without `more` this is a clean piece of the laundry's own, lying in its main storage; callers
  // name only what differs.
  const piece = (kind: CompanyProductInfo, more: Partial<Chip>) => {
    const digits = Array.from({ length: 4 }, () => chance.between(0, 0xffff))
    // Padding each part to four digits keeps every code at 24 characters: 255 becomes 00ff, not
    // ff.
    const code = digits.map((part) => part.toString(16).padStart(4, '0')).join('')
    chips.put({
      chipCode: `E2806894${code}`.toUpperCase(),
      productId: kind.comProductId,
      refSysProductId: kind.refSysProductId,
      storageId: mainStorage.storageId,
      state: 1,
      cusComId: 0,
      cusDeptId: 0,
      place: 'storage',
      atComId: laundry.comId,
      ...more,
    })
  }
  for (const [hotel, bathrobes] of [
    [payer, 40],
    [large, 60],
    [prepaid, 20],
  ] as const) {
    // Must be the department that was given the room kinds above, so that its pieces and its
    // products match.
    const cusDeptId = hotel === large ? rooms!.deptId : 0
    for (const kind of room) {
      // Three of each other kind for every bathrobe: with 40 bathrobes the hotel has 120 of each
      // of the six others, 760 pieces in all.
      const quantity = kind.productName === '浴袍' ? bathrobes : bathrobes * 3
      for (let count = 0; count < quantity; count++) {
        const { comId } = hotel
        piece(kind, { cusComId: comId, cusDeptId, place: 'customer', atComId: comId })
      }
    }
  }
  for (const kind of room) {
    for (let count = 0; count < 60; count++) piece(kind, {})
    // State 3 and no storage keep these out of the counts, which ask for state 1.
    for (let count = 0; count < 3; count++) piece(kind, { state: 3, storageId: 0 })
    // New linen that went out before anybody was written down as its customer.
    for (let count = 0; count < 4; count++) piece(kind, { place: 'customer', atComId: 0 })
  }
  // Worn, and not written off yet.
  const { storageId } = scrapStorage
  // They keep state 1, so they still count as stock, but of the scrap storage only.
  for (const kind of room) for (let count = 0; count < 3; count++) piece(kind, { storageId })
  const goods = companyProducts.where((each) => each.comId === maker.comId && each.workType === 0)
  for (const kind of goods) {
    for (let count = 0; count < 20; count++) {
      // Both have to be given, since the defaults of piece name the laundry and its main storage.
      piece(kind, { storageId: makerStorage.storageId, atComId: maker.comId })
    }
  }
  return linen
}
