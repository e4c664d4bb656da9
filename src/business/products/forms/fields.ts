import { advice, amount, date, type Field, radio, text, unseen } from '#blocks/recordScreen'
import type { CompanyProductInfo, ProductInfo } from '#business/products'
import { html } from '#kit'
import { t } from '#runtime'
import { customerDept } from './customerDept'
import { companyPrices, customerPrices } from './piecePrices'

const nameOptions = () => ({ required: true, hint: t('addProductInfo.phProductName') })

/** Of a kind of linen that a company has. */
export const companyProductFields = (): Field<CompanyProductInfo>[] => [
  unseen('comProductId', { on: ['edit'] }),
  text('productName', t('addProductInfo.lblProductName'), nameOptions()),
  radio(
    'workType',
    t('addProductInfo.lblWorkType'),
    [
      { value: 0, text: t('addProductInfo.optShared') },
      { value: 1, text: t('addProductInfo.optManual') },
    ],
    { on: ['add'], preset: 1 },
  ),
  amount('price', t('listProductInfo.thWashingPrice'), { on: ['edit'], required: true }),
  // Changes with every order, which is nothing to decide about when prices are saved.
  unseen('oweCount', { on: ['edit'] }),
  {
    label: t('addProductInfo.lblOweCount'),
    on: ['edit'],
    input: ({ values }) => html`<output>${values.oweCount}</output>`,
  },
  companyPrices(),
]

/** Of a product that one customer has, or one of its departments; `tellTime` hears what the server's clock says. */
export const customerProductFields = (tellTime?: (time: number) => void): Field<ProductInfo>[] => [
  unseen('cusComId'),
  unseen('productId', { on: ['edit'] }),
  customerDept(tellTime),
  text('productName', t('addProductInfo.lblProductName'), nameOptions()),
  amount('washingPrice', t('listProductInfo.thWashingPrice'), { on: ['edit'], required: true }),
  text('oweCount', t('addProductInfo.lblOweCount'), { on: ['edit'], keyboard: 'numeric' }),
  customerPrices(),
  date('aviliableDate', t('addProductInfo.lblNewPriceMonth'), { type: 'month', on: ['edit'] }),
  advice(t('addProductInfo.phNewPriceMonth'), { on: ['edit'] }),
]
