// The kinds of linen that a washing company has, and what they cost.
import { openChoices } from '#blocks/form'
import { updateState } from '#blocks/list'
import { type CompanyProductInfo, nameNote, type ProductTemplate } from '#business/products'
import {
  deleteProduct,
  newProductButton,
  PriceGrid,
  type PriceRow,
} from '#business/products/prices'
import { actionSheet, alert, confirm, html, nothing, showProgress } from '#kit'
import { byId, getLoginInfo, hasRole, initWindowReady, load, managers, t, valuesOf } from '#runtime'

/** One that was taken from the templates has no key until it is saved. */
type Product = Pick<
  CompanyProductInfo,
  'productName' | 'spec' | 'color' | 'refSysProductId' | 'costPrice' | 'priceList'
> &
  Partial<CompanyProductInfo>
type Row = PriceRow<Product>

const calls = '/washing/companyProductInfo/ajax/'
const addForm = '/html/washing/companyProductInfo/addProductInfo.html'

initWindowReady({ plusReady })

function plusReady() {
  // Decides two things that belong together: whether the cost column is shown, and whether
  // fieldsOf sends `costPrice` at all. Who can't see the costs doesn't send them either.
  const seesCosts = hasRole(getLoginInfo().roles, managers)
  // Filled at the first use by addFromTemplates and kept for as long as the page lives. A load
  // that brings no data leaves it undefined, so the next attempt asks again.
  let templates: ProductTemplate[] | undefined

  const prices = new PriceGrid<Product>({
    url: `${calls}loadProductInfoList`,
    saveUrl: `${calls}updateProductInfoBatch`,
    orderUrl: `${calls}updateProductInfoSort`,
    key: 'comProductId',
    // A list that ends early hides what was just added: it would be added once more.
    query: () => ({ pageSize: 1000, page: 1 }),
    read: ({ data, deptList, comInfo }) => ({
      products: data,
      depts: deptList,
      priceType: comInfo?.priceType,
    }),
    values: ({ productName, costPrice, washingPrice }) => ({
      productName,
      costPrice,
      washingPrice,
    }),
    // The price type chooses which of two stored numbers a department's cell shows. With percent
    // 80 and price 5, a set type shows 80 and an unset one 5. fieldsOf makes the same choice in
    // reverse when saving.
    deptValue: (price, type) => (type ? price?.percent : price?.price),
    hasValuesByType: true,
    columns: (depts) => [
      {
        name: 'productName',
        title: t('common.thProduct'),
        type: 'text',
        note: ({ product }) => nameNote(product),
      },
      ...(seesCosts
        ? [{ name: 'costPrice', title: t('common.thPrice'), type: 'number' } as const]
        : []),
      { name: 'washingPrice', title: t('listProductInfo.thWashingPrice'), type: 'number' },
      ...depts,
    ],
    // A row without a key can be recognised only by its template and name. Both must match, and
    // the name comes from the third argument, not from `before`.
    isSame: (stored, before, { productName }) =>
      stored.refSysProductId === before.refSysProductId && stored.productName === productName,
    // Products with a default flag other than zero get no delete button. A row from a template has
    // no flag: Number(undefined) is NaN, so it does get one.
    actions: (row) =>
      Number(row.product.defaultFlag)
        ? nothing
        : html`<button
            type="button"
            class="btn btn-small btn-danger"
            @click=${({ currentTarget }: Event) => remove(row, currentTarget as HTMLElement)}
          >${t('common.btnDelete')}</button>`,
  })

  // When `save` reports no success this stops without reloading, so the rows stay as they were
  // edited. The reload waits until the message has been closed.
  async function store(): Promise<void> {
    const fields = () => ({
      data: JSON.stringify(prices.rows.map(fieldsOf)),
      priceType: prices.priceType,
    })
    if (!(await prices.save(fields))) return
    await alert(t('common.msgSaveSuccess'))
    // New products have got their keys.
    prices.load()
  }

  // Builds what is sent for one row. It is called by `map`, so `sort` is the row's index: the
  // third row gets 2. An empty `comProductId` stands for a product that isn't stored yet. For each
  // department only the number of the current price type takes the typed value, the other goes
  // back as it was: with a set type, stored percent 80 and price 5, typing 90 sends percent 90 and
  // price 5.
  function fieldsOf(row: Row, sort: number): object {
    const { comProductId = '', refSysProductId, spec, color } = row.product
    // These three come from the edited fields, not from `row.product`, which still holds the
    // values from before the edit.
    const { productName, washingPrice, costPrice } = valuesOf(row.edit)
    return {
      comProductId,
      refSysProductId,
      spec,
      color,
      productName,
      washingPrice,
      sort,
      ...(seesCosts && { costPrice }),
      priceList: prices.deptPrices(row).map(({ deptId, value, before }) => ({
        refId: before?.refId ?? '',
        deptId,
        percent: prices.priceType ? value : (before?.percent ?? ''),
        price: prices.priceType ? (before?.price ?? '') : value,
      })),
    }
  }

  async function addFromTemplates(): Promise<void> {
    templates ??= (
      await showProgress(
        load<ProductTemplate[]>('/sys/sysProductTemplate/ajax/loadNotAddedList', {
          useChannel: 0,
          pageSize: 100,
        }),
        t('common.txtLoading'),
      )
    )?.data
    if (!templates) return
    // `take` uses `close`, which exists only once openChoices has returned; that works because a
    // choice is made later.
    const close = openChoices<ProductTemplate>({
      title: t('listProductInfo.dlgTitle'),
      records: templates,
      id: ({ sysProductId }) => sysProductId,
      name: ({ productName }) => productName,
      note: nameNote,
      more: newProductButton(openForm),
      // Takes the first record of the array that it is given. An empty array just closes the
      // choices.
      take([template]) {
        close()
        if (!template) return
        const { sysProductId: refSysProductId, spec, color, price: costPrice } = template
        const productName = template.productName.trim()
        // The row gets no `comProductId`, which marks it as new for both fieldsOf and isDeleted.
        // The template's own price becomes the cost price, and with an empty price list there are
        // no stored department prices yet.
        prices.add([{ productName, refSysProductId, spec, color, costPrice, priceList: [] }])
      },
    })
  }

  const openForm = () => prices.openForm(addForm)

  // The row leaves the grid only after isDeleted has answered true; until then, and after a
  // refusal, it stays.
  async function remove(row: Row, button: HTMLElement): Promise<void> {
    if (await isDeleted(row, button)) prices.remove(row)
  }

  // Takes one of three ways. A row without a key was never stored, so a confirmation is enough and
  // no call is made. A product whose template number is 0, empty or missing goes through
  // updateStateOnly. One that comes from a template goes through deleteProduct, which is also
  // given the other stored products.
  function isDeleted(row: Row, button: HTMLElement): Promise<boolean> {
    // Puts the name from the edited fields over the stored one, so that questions and choices show
    // what stands in the grid now.
    const shown = ({ product, edit }: Row) => ({
      ...product,
      productName: valuesOf(edit).productName!,
    })
    const record = shown(row)
    const { comProductId, refSysProductId, productName } = record
    if (!comProductId) {
      const title = t('common.msgTitle')
      return confirm([t('common.msgConfirmDelete'), productName], { title, danger: true })
    }
    if (!Number(refSysProductId)) {
      return updateState({
        url: `${calls}updateStateOnly`,
        data: { comProductId, id: '', delCusProd: 1 },
        button,
        about: productName,
        done: t('common.msgDeleteSuccess'),
        afterRefusal: prices.load,
      })
    }
    // Only rows with a key are handed over, because the key of one of them is sent as `id`. A row
    // that isn't saved yet would have none to send.
    return deleteProduct<Product>({
      record,
      records: prices.rows.filter(({ product }) => product.comProductId).map(shown),
      id: (product) => product.comProductId,
      url: `${calls}updateState`,
      // Deleting product 12 with product 7 as `into` sends comProductId 12 and id 7.
      data: (_, into) => ({ comProductId, id: into.comProductId, delCusProd: 1 }),
      more: newProductButton(openForm),
      closesOnRefusal: true,
    })
  }

  async function openMenu(): Promise<void> {
    const choice = await actionSheet(
      [
        { value: 'add', text: t('listProductInfo.menuAddProduct') },
        { value: 'refresh', text: t('listProductInfo.menuRefresh') },
        { value: 'reload', text: t('listProductInfo.menuReload') },
      ],
      { title: t('listProductInfo.pageTitle') },
    )
    // Adding keeps the rows, so it only waits for the grid to be ready. The other two choices
    // throw edits away, so mayForget has to agree first. Closing the menu without a choice does
    // nothing.
    if (choice === 'add') {
      if (await prices.isReady()) addFromTemplates()
    } else if (choice && (await prices.mayForget())) {
      if (choice === 'refresh') prices.load()
      else location.reload()
    }
  }

  byId('btnMenu').onclick = openMenu
  byId('btnSave').onclick = store
  // Comes last, when the grid and the buttons' handlers are in place.
  prices.load()
}
