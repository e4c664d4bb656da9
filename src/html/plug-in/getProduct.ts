// Linen products by the kind of work order they are for; for a customer, those that it doesn't have yet or only its own.
import { FormSheet } from '#blocks/form'
import { listPicker } from '#blocks/picker'
import { type ProductInfo, productRow } from '#business/products'
import { html, tabs } from '#kit'
import { byId, getLoginStaffId, initWindowReady, isCode, save, t, UrlParam } from '#runtime'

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
    /** What the customer has already stands before what it could have. */
    let own: Offered[] = []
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

    async function loadCompanyProducts(workType?: number): Promise<boolean> {
      const answer = await list.load(
        '/washing/companyProductInfo/ajax/loadAllNotAddProductInfoList',
        {
          cusComId,
          // Customers aren't offered the platform's templates.
          excludeSys: workType === undefined ? 1 : 0,
          useChannel,
          workType: workType ?? '',
        },
        { failure: t('getProduct.msgLoadError') },
      )
      if (!answer) return false
      const isInTab = (product: Offered) =>
        workType === undefined || workType === all || isCode(product.workType, workType)
      if (own.length) list.show([...own.filter(isInTab), ...list.records])
      lists.set(tab, list.records)
      return true
    }

    async function loadAllForCustomer(): Promise<void> {
      if (!(await loadCustomersProducts())) return
      own = list.records
      await loadCompanyProducts()
    }

    async function loadCustomersProducts(workType: string | number = ''): Promise<boolean> {
      const { cusDeptId = 0 } = query
      const staffId = getLoginStaffId()
      const answer = await list.load(
        '/washing/productInfo/ajax/loadProductInfoList',
        { cusComId, cusDeptId, staffId, page: 1, pageSize: 1000, workType },
        { read: ({ data }) => data?.entities },
      )
      if (answer) lists.set(tab, list.records)
      return Boolean(answer)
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
        },
        data: { productName, workType },
        repeats: 'counts',
        // It may be there by now.
        afterRefusal() {
          loaded.clear()
          show(tab)
        },
      })
      if (!answer) return
      form.close()
      form.form.reset()
      const place = Number(workType)
      const products = lists.get(place)
      if (answer.data) {
        const { comProductId } = answer.data
        const product = { productName, refProductId: comProductId, workType: place }
        // In a long list it would be out of sight at the end.
        if (products && products.length > 10) products.unshift(product)
        else products?.push(product)
      } else loaded.clear() // Stored by an earlier try, whose answer got lost: only the server knows its number.
      // Whoever doesn't see it would add it again.
      if (place !== tab) byId('tabs').querySelectorAll('button')[place]?.click()
      else if (products && answer.data) list.show(products)
      else show(tab)
    }

    tabs(byId('tabs'), (_, index) => show(index))
    byId('tabs').children[first]?.classList.add('active')
    byId('boxAddProduct').hidden = query.notAddProduct === 'true'
    byId('btnAddProduct').onclick = form.open
    choice.look(first)
    if (isOnlyCustomers) loadCustomersProducts(query.workType)
    else if (cusComId) loadAllForCustomer()
    else show(first)
  },
})
