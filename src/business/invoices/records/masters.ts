// Buyers and goods, mostly copied from the tax platform.
import { type Field, text, unseen } from '#blocks/recordScreen'
import { buyerNames, type FpGovCustomer, type FpGovProduct, goodsNames } from '#business/invoices'
import { t } from '#runtime'

const inForms = { on: ['add' as const, 'edit' as const] }
const inViews = { on: ['show' as const] }

const buyer = (name: string) => t(`fpGovCustomer.${name}`)

/** Forms speak of customers, views and the list as the platform does. */
const buyerViews: Record<string, string> = {
  nsrmc: 'lblNsrmc',
  nsrsbh: 'lblNsrsbh',
  yh: 'lblYh',
  zh: 'lblZh',
  dh: 'lblDh',
}

export const buyerFields = (): Field<FpGovCustomer>[] => [
  // The first of a name is the one that the list shows.
  ...buyerNames.map((name) => text<FpGovCustomer>(name, buyer(buyerViews[name] ?? name), inViews)),
  unseen('id', { on: ['edit'] }),
  ...(['nsrmc', 'nsrsbh', 'jm', 'yh', 'zh', 'dz', 'dh', 'gfyx'] as const).map((name) =>
    text<FpGovCustomer>(name, buyer(name), inForms),
  ),
]

export const goodsFields = (): Field<FpGovProduct>[] =>
  goodsNames.map((name) =>
    text<FpGovProduct>(name, t(`fpGovProduct.${name}`), {
      ...(name === 'id' && { on: ['edit', 'show'] }),
      ...(name === 'state' && { preset: '1' }),
      ...(name === 'comId' && { required: true }),
    }),
  )
