// Linen products by the kind of work order they are for; for a customer, those that it doesn't have yet or only its own.
import { FormSheet } from '#blocks/form'
import { listPicker } from '#blocks/picker'
import { type ProductInfo, productRow } from '#business/products'
import { html, stateBox, tabs, toast } from '#kit'
import {
  type Answer,
  byId,
  getLoginStaffId,
  initWindowReady,
  isCode,
  type ListPage,
  requestQuietly,
  rowsOf,
  save,
  t,
  UrlParam,
} from '#runtime'

type Offered = Partial<Omit<ProductInfo, 'workType'>> & { productName: string; workType: number }

const query = UrlParam.texts()
const { cusComId = '', useChannel = '' } = query
const isOnlyCustomers = query.onlyCusProduct === 'true'
const first = Number(query.workType || 1)
/** The tab whose work type stands for every one. */
const all = 3

initWindowReady({
  plusReady() {
    const { list, choice } = listPicker<Offered>({
      // One that was just added has no other numbers yet, which lists then name as 0.
      id: ({ productId, refProductId, refSysProductId }) =>
        [productId, refProductId, refSysProductId].map((id) => Number(id ?? 0)).join(),
      content: (product) => productRow(product),
      answer: (product) => ({
        productId: product.productId,
        productName: product.productName,
        refProductId: product.refProductId,
        refSysProductId: product.refSysProductId,
        workType: product.workType,
        spec: product.spec,
        color: product.color,
        unit: product.unit,
        oweCount: 0,
        price: product.price,
      }),
    })
    /** What each tab shows; those that needn't be loaded again are in `loaded`. */
    const lists = new Map<number, Offered[]>()
    const loaded = new Set<number>()
    /** What the customer has already stands before what it could have. Until it is known, nothing is offered. */
    let own: Offered[] | undefined = cusComId ? undefined : []
    let tab = first

    async function show(workType: number): Promise<void> {
      tab = workType
      choice.look(workType)
      if (loaded.has(workType)) return list.show(lists.get(workType))
      const load = isOnlyCustomers
        ? loadCustomersProducts(workType === all ? '' : workType)
        : loadCompanyProducts(workType)
      if (await load) loaded.add(workType)
    }

    /** What an answer brings to the tab in view, also after another try. */
    function fill(products: Offered[]): Offered[] {
      lists.set(tab, products)
      return products
    }

    /** Without a work type they come all at once. */
    async function loadCompanyProducts(workType?: number): Promise<boolean> {
      if (!own && !(await findOwn(() => loadCompanyProducts(workType)))) return false
      const isInTab = (product: Offered) =>
        workType === undefined || workType === all || isCode(product.workType, workType)
      const answer = await list.load(
        '/washing/companyProductInfo/ajax/loadAllNotAddProductInfoList',
        {
          cusComId,
          // Customers aren't offered the platform's templates.
          excludeSys: workType === undefined ? 1 : 0,
          useChannel,
          workType: workType ?? '',
        },
        {
          failure: t('getProduct.msgLoadError'),
          read: ({ data }) => fill([...own!.filter(isInTab), ...rowsOf<Offered>(data)]),
        },
      )
      return Boolean(answer)
    }

    const customersCall = '/washing/productInfo/ajax/loadProductInfoList'
    const customersQuery = (workType: string | number = '') => {
      const { cusDeptId = 0 } = query
      const staffId = getLoginStaffId()
      return { cusComId, cusDeptId, staffId, page: 1, pageSize: 1000, workType }
    }

    /** Says whether the tab that asks for it is still in view, and can go on. */
    async function findOwn(tryAgain: () => unknown): Promise<boolean> {
      const asking = tab
      list.showState(stateBox('loading'))
      const answer = await requestQuietly<ListPage<Offered>>(customersCall, customersQuery())
      const isFound = typeof answer !== 'string'
      if (isFound) own = rowsOf(answer.data)
      if (tab !== asking) return false
      if (!isFound) list.showState(stateBox('failed', answer, tryAgain))
      return isFound
    }

    async function loadCustomersProducts(workType?: string | number): Promise<boolean> {
      const read = ({ data }: Answer<ListPage<Offered>>) => fill(rowsOf(data))
      return Boolean(await list.load(customersCall, customersQuery(workType), { read }))
    }

    const form = new FormSheet({
      title: t('getProduct.dlgAddProductTitle'),
      fields: html`<div class="fields">
        <label class="field"
          ><span>${t('getProduct.lblProductName')}</span><input name="productName" data-focus
        /></label>
        <div class="field">
          <span class="label">${t('getProduct.lblWorkType')}</span>
          <label class="dict-label"
            ><input type="radio" name="workType" value="0" />${t('getProduct.optShared')}</label
          >
          <label class="dict-label"
            ><input type="radio" name="workType" value="1" />${t('getProduct.optManual')}</label
          >
        </div>
      </div>`,
      buttons: [{ text: t('common.btnOK'), tap: addToProductList }],
    })

    async function addToProductList(button: HTMLElement): Promise<void> {
      const { productName = '', workType } = form.values
      const answer = await save<{ comProductId: number } | undefined>({
        url: '/washing/companyProductInfo/ajax/saveProductInfo',
        button,
        check() {
          if (!workType) return t('getProduct.msgNoWorkType')
          if (!productName.trim()) return t('getProduct.msgProductNameNull')
          // Only for a customer the first list has them all.
          const known = [...lists.values()].flat().map((each) => each.productName)
          if (cusComId && known.includes(productName.trim())) {
            return t('getProduct.msgKnown', { productName })
          }
        },
        data: { productName, workType },
        stores: 'addition',
        // It may be there by now.
        afterRefusal() {
          loaded.clear()
          show(tab)
        },
      })
      if (!answer) return
      form.close()
      form.form.reset()
      const kind = Number(workType)
      if (answer.data) {
        const { comProductId } = answer.data
        const product = { productName, refProductId: comProductId, workType: kind }
        for (const products of [lists.get(kind), lists.get(all)]) {
          // In a long list it would be out of sight at the end.
          if (products && products.length > 10) products.unshift(product)
          else products?.push(product)
        }
      } else loaded.clear() // Stored by an earlier try, whose answer got lost: only the server knows its number.
      // Whoever has ticked something stays with it.
      if (tab !== kind && tab !== all) {
        const place = t(kind ? 'getProduct.tabManual' : 'getProduct.tabShared')
        toast(t('getProduct.msgAdded', { place }), 'success')
      } else if (answer.data && lists.has(tab)) list.show(lists.get(tab))
      else show(tab)
    }

    tabs(byId('tabs'), (_, index) => show(index))
    byId('tabs').children[first]?.classList.add('active')
    byId('boxAddProduct').hidden = query.notAddProduct === 'true'
    byId('btnAddProduct').onclick = form.open
    choice.look(first)
    if (isOnlyCustomers) loadCustomersProducts(query.workType)
    else if (cusComId) loadCompanyProducts()
    else show(first)
  },
})
