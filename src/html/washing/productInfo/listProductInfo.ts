// What one customer pays for its linen and what each department earns by it: for the customer as a whole, or for one of
// its departments.
import { plainLabel } from '#blocks/record'
import { nameNote, type ProductInfo, staffCost } from '#business/products'
import {
  chooseCompanyProducts,
  deleteProduct,
  newProductButton,
  ofCompany,
  PriceGrid,
  type PriceRow,
} from '#business/products/prices'
import { appRuntime } from '#host'
import {
  actionSheet,
  alert,
  confirm,
  html,
  nothing,
  pickDate,
  setTitle,
  showProgress,
  stateBox,
} from '#kit'
import {
  askDepts,
  byId,
  format,
  getDept,
  goBack,
  initWindowReady,
  isCode,
  keepWithPage,
  keptWithPage,
  load,
  rowsOf,
  t,
  UrlParam,
  valuesOf,
} from '#runtime'

/** One that the customer doesn't have yet has no key until it is saved. */
type Product = Pick<
  ProductInfo,
  'productName' | 'spec' | 'color' | 'refProductId' | 'refSysProductId' | 'priceList'
> &
  Partial<ProductInfo>
type Row = PriceRow<Product>

/** Whose prices they are; without a department those of the customer as a whole. */
interface Owner {
  deptId?: string | number
  deptName?: string
}

/** What the user has chosen above the grid. */
interface Choices {
  /** Nobody until the user has chosen. */
  owner?: Owner
  /** From which month on the prices are valid: "2024-05", or nothing. */
  month: string
}

const KEY = 'priceChoices'
const calls = '/washing/productInfo/ajax/'
const companyCalls = '/washing/companyProductInfo/ajax/'
const { cusComId = '' } = UrlParam.texts()

initWindowReady({ plusReady })

function plusReady() {
  let hasDepts = false
  let { owner, month }: Choices = keptWithPage<Choices>(KEY) ?? { month: '' }
  const keepChoices = () => keepWithPage(KEY, { owner, month } satisfies Choices)

  const prices = new PriceGrid<Product>({
    url: `${calls}loadProductInfoListForManage`,
    saveUrl: `${calls}updateProductInfoBatch`,
    orderUrl: `${calls}updateSort`,
    key: 'productId',
    query: () => ({ pageSize: -1, page: 1, cusComId, cusDeptId: owner?.deptId ?? 0 }),
    read({ data, deptList, cusRef, cusInfo }) {
      setTitle(t('listProductInfo.pageTitle'), cusInfo?.comName)
      return { products: rowsOf(data), depts: deptList, priceType: cusRef?.priceType }
    },
    values: ({ productName, washingPrice, deductQty }) => ({
      productName,
      washingPrice: washingPrice ?? 0,
      deductQty: deductQty ?? 0,
    }),
    deptValue: (price) => price?.price,
    columns: (depts) => [
      {
        name: 'productName',
        title: t('common.thProduct'),
        note: ({ product }) => nameNote(product),
      },
      { name: 'washingPrice', title: t('common.thWashingPrice'), type: 'number' },
      ...depts,
      { name: 'staffCost', title: t('common.thStaffCost'), read: staffCostOf },
      { name: 'oweCount', title: t('common.thOwe'), read: ({ product }) => product.oweCount ?? 0 },
      { name: 'deductQty', title: t('common.thDeduct'), type: 'number' },
    ],
    isSame: (stored, before) => stored.refProductId === before.refProductId,
    actions: (row) =>
      html`${
        row.product.refProductId && owner?.deptId
          ? html`<button type="button" class="btn btn-small" @click=${() => copyPrices(row)}>
              ${t('listProductInfo.btnSyncPrice')}
            </button>`
          : nothing
      }${
        isCode(row.product.defaultFlag, 0)
          ? html`<button type="button" class="btn btn-small btn-danger" @click=${() => remove(row)}>
              ${t('common.btnDelete')}
            </button>`
          : nothing
      }`,
    choices: () => html`
      ${choice(monthLabel(), month, chooseMonth)}
      <div class="price-dept" ?hidden=${!hasDepts}>
        ${choice(t('listProductInfo.lblCusDept'), owner && (owner.deptName ?? wholeCustomer()), chooseDept)}
        <button
          type="button"
          class="btn btn-small"
          ?hidden=${owner && !owner.deptId}
          @click=${() => show({})}
        >${owner ? t('common.btnClear') : wholeCustomer()}</button>
      </div>`,
  })

  const wholeCustomer = () => t('listProductInfo.txtWholeCustomer')
  const monthLabel = () => plainLabel(t('listProductInfo.lblAviliableDate'))
  const choice = (label: string, value: string | undefined, choose: () => void) =>
    html`<button type="button" class="row" @click=${choose}>
      <span>${label}</span>
      <span class="value">${value || t('common.optSelect')}</span>
    </button>`

  function staffCostOf(row: Row): string {
    const shares = prices.deptPrices(row).map(({ value }) => value)
    return staffCost(valuesOf(row.edit).washingPrice, shares, prices.priceType)
  }

  async function begin(): Promise<void> {
    prices.showInstead(stateBox('loading'))
    const answer = await askDepts({ cusComId })
    if (!answer) return prices.showInstead(stateBox('failed', undefined, begin))
    hasDepts = !!answer.data?.length
    if (!hasDepts) owner = {}
    if (owner) return void prices.load()
    prices.showInstead(stateBox('empty', t('listProductInfo.txtChooseDept')))
    chooseDept()
  }

  /** Shows the prices of the customer as a whole, or of another department. */
  async function show(next: Owner): Promise<void> {
    if (!(await prices.mayForget())) return
    owner = next
    keepChoices()
    prices.showInstead(stateBox('loading'))
    prices.load()
  }

  const chooseDept = () =>
    getDept({ params: { cusComId } }, ({ value, text }) => show({ deptId: value, deptName: text }))

  async function chooseMonth(): Promise<void> {
    const title = monthLabel()
    month = (await pickDate({ type: 'month', title, value: month, clearable: true })) ?? month
    keepChoices()
    prices.draw()
  }

  async function copyPrices(row: Row): Promise<void> {
    if (!(await confirm(t('listProductInfo.msgSyncPrice'), { title: t('common.msgTitle') }))) return
    const comProductId = row.product.refProductId
    const loading = load(`${companyCalls}loadProductInfo`, { comProductId })
    const answer = await showProgress(loading, t('common.txtLoading'))
    if (!answer) return
    prices.setPrices(row, answer.priceList ?? [], (price) => ofCompany(price, prices.priceType))
  }

  const addProducts = () =>
    chooseCompanyProducts({
      cusComId,
      cusDeptId: owner?.deptId ?? '',
      isThere: ({ refProductId }) =>
        prices.rows.some(({ product }) => product.refProductId === refProductId),
      priceType: prices.priceType,
      openForm,
      take: (products) => prices.add(products),
    })

  async function openForm(): Promise<void> {
    if (!appRuntime()) await alert(t('listProductInfo.msgAfterSave'))
    const dept = owner?.deptId ? `&cusDeptId=${owner.deptId}` : ''
    prices.openForm(`/html/washing/productInfo/addProductInfo.html?cusComId=${cusComId}${dept}`)
  }

  async function remove(row: Row): Promise<void> {
    const { productId, productName } = row.product
    if (!productId) {
      const question = [t('common.msgConfirmDelete'), productName]
      const title = t('common.msgTitle')
      if (await confirm(question, { title, danger: true })) prices.remove(row)
      return
    }
    const isDeleted = await deleteProduct<Product>({
      record: row.product,
      records: prices.rows.map(({ product }) => product).filter((each) => each.productId),
      id: (product) => product.productId,
      title: t('listProductInfo.dlgMergeTitle'),
      url: `${calls}updateState`,
      data: (_, into) => ({ oldProductId: productId, newProductId: into.productId }),
      more: newProductButton(openForm),
    })
    if (!isDeleted) return
    prices.remove(row)
    prices.load()
  }

  async function store(): Promise<void> {
    const progress = t('listProductInfo.msgSaving')
    if (!(await prices.save(fields, { check: maySave, progress }))) return
    await alert(t('common.msgSaveSuccess'))
    goBack()
  }

  async function maySave(): Promise<boolean> {
    if (month && month < format(new Date(), 'yyyy-MM')) {
      await alert(t('listProductInfo.msgPriceDateErr'))
      return false
    }
    const title = t('common.msgTitle')
    if (!month && !(await confirm(t('listProductInfo.msgConfirmSave'), { title }))) return false
    for (const [place, row] of prices.rows.entries()) {
      const { washingPrice } = valuesOf(row.edit)
      const isBad = Number(washingPrice) < 0
      if (washingPrice && !isBad) continue
      const key = isBad ? 'listProductInfo.msgBadPrice' : 'listProductInfo.msgNoPrice'
      await alert(t(key, { row: place + 1 }))
      prices.focus(row, 'washingPrice')
      return false
    }
    return true
  }

  function fields(): object {
    const { priceType } = prices
    return {
      data: JSON.stringify(prices.rows.map(fieldsOf)),
      cusComId,
      cusDeptId: owner?.deptId ?? '',
      priceType,
      aviliableDate: month && `${month}-01`,
    }
  }

  function fieldsOf(row: Row): object {
    const { productId = '', productName, spec, color, refProductId, refSysProductId } = row.product
    const { oweCount = 0 } = row.product
    const { washingPrice, deductQty } = valuesOf(row.edit)
    const { priceType } = prices
    return {
      productId,
      productName,
      spec,
      color,
      washingPrice,
      refProductId,
      refSysProductId,
      ...((productId || owner?.deptId) && { oweCount }),
      deductQty,
      priceList: prices.deptPrices(row).map(({ deptId, value, before }) => ({
        refId: (productId && before?.refId) || '',
        deptId,
        price: value,
        priceType,
      })),
    }
  }

  async function openMenu(): Promise<void> {
    const choice = await actionSheet(
      [
        { value: 'add', text: t('listProductInfo.menuAddProduct') },
        { value: 'refresh', text: t('listProductInfo.menuRefresh') },
      ],
      { title: t('listProductInfo.pageTitle') },
    )
    if (choice === 'add') {
      if (!owner) chooseDept()
      else if (await prices.isReady()) addProducts()
    } else if (choice && (await prices.mayForget())) {
      owner ??= {}
      keepChoices()
      prices.load()
    }
  }

  byId('btnMenu').onclick = openMenu
  byId('btnSave').onclick = store
  begin()
}
