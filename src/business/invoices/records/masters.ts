// Buyers and goods, mostly copied from the tax platform.
import { type Field, text, unseen } from '#blocks/recordScreen'
import { buyerNames, type FpGovCustomer, type FpGovProduct, goodsNames } from '#business/invoices'
import { getLoginInfo, isCode, t } from '#runtime'

const inForms = { on: ['add' as const, 'edit' as const] }
const inViews = { on: ['show' as const] }

/** Nobody keeps buyers or goods for others. The server knows companies by their numbers, people by their names. */
function ofOwnCompany<T extends object>(field: Field<T>): Field<T> {
  const { comId, comName } = getLoginInfo()
  const read = (values: { comId?: string }) =>
    isCode(values.comId, Number(comId)) ? comName : values.comId
  return { ...field, fixed: true, preset: comId, read }
}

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
  ...buyerNames.map((name) =>
    name === 'comId'
      ? ofOwnCompany(text<FpGovCustomer>(name, buyer(name), inViews))
      : text<FpGovCustomer>(name, buyer(buyerViews[name] ?? name), inViews),
  ),
  unseen('id', { on: ['edit'] }),
  ...(['nsrmc', 'nsrsbh', 'jm', 'yh', 'zh', 'dz', 'dh', 'gfyx'] as const).map((name) =>
    text<FpGovCustomer>(name, buyer(name), inForms),
  ),
]

export const goodsFields = (): Field<FpGovProduct>[] =>
  goodsNames.map((name) => {
    const label = t(`fpGovProduct.${name}`)
    if (name === 'comId') return ofOwnCompany(text<FpGovProduct>(name, label))
    return text(name, label, {
      ...(name === 'id' && { on: ['edit', 'show'] }),
      ...(name === 'state' && { preset: '1' }),
    })
  })
