// What a maker makes: its own list of linen, taken from the platform's templates.
import { ListScreen } from '#blocks/list'
import { type CompanyProductInfo, type ProductInfo, productRow } from '#business/products'
import { deleteProduct } from '#business/products/prices'
import { alert, html, showProgress } from '#kit'
import { byId, getProduct, initWindowReady, isCode, save, t } from '#runtime'

const calls = '/washing/companyProductInfo/ajax/'

initWindowReady({ plusReady })

function plusReady() {
  const list = new ListScreen<CompanyProductInfo>({
    url: `${calls}loadProductInfoList`,
    key: ({ comProductId }) => comProductId,
    pageSize: 1000,
    row: (product) => html`<div>${productRow(product)}</div>`,
    actions: (product) => [
      { text: t('common.btnDelete'), danger: true, tap: () => remove(product) },
    ],
  })

  async function remove(product: CompanyProductInfo): Promise<void> {
    const { comProductId } = product
    await deleteProduct({
      record: product,
      records: list.records,
      id: (each) => each.comProductId,
      url: `${calls}updateState`,
      data: (_, into) => ({ comProductId, id: into.comProductId }),
      question: t('listProductInfo.msgConfirmDelete'),
      otherName: {
        question: t('listProductInfo.msgConfirmMerge'),
        yes: t('common.txtYes'),
        no: t('common.txtNo'),
      },
      closesOnRefusal: true,
    })
    // Also after a refusal: somebody may have been faster.
    list.refresh()
  }

  /** Those that the maker doesn't have yet are taken; its own products are among the choices, too. */
  async function add(picked: Pick<ProductInfo, 'refSysProductId'>[]): Promise<void> {
    // What the maker has by now isn't taken twice.
    if (!(await showProgress(list.refresh()))) return
    const productId = picked
      .map(({ refSysProductId }) => Number(refSysProductId))
      .filter((id) => id && !list.records.some((each) => isCode(each.refSysProductId, id)))
    if (!productId.length) return alert(t('listProductInfo.msgNoTemplate'))
    await save({
      url: `${calls}saveTempProductInfo`,
      button: 'btnAdd',
      data: { productId },
    })
    list.refresh()
  }

  byId('btnAdd').onclick = () =>
    getProduct({ isMultiple: true, autoClose: true }, function (picked) {
      this.closeDlg()
      add(picked)
    })
}
