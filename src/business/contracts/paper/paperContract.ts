import {
  date,
  type Field,
  lines,
  picked,
  pictures,
  text,
  unseen,
  type Values,
} from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import { isCode, isMaker, json2parameter, t, UrlParam } from '#runtime'

const label = (key: string) => t(`addContractInfo.${key}`)

/** As it is sent; nobody sees its `cusType`. */
export interface PaperContract extends ContractInfo {
  cusType: 1
}

/** The receipt for a delivery holds for nothing but itself. */
const hasTerm = ({ sourceType }: Values<PaperContract>) => !isCode(sourceType, 4)

const isNew = { on: ['add' as const] }

/** Whoever comes from a customer or an order has said whose contract it is. */
function customer(): Field<PaperContract> {
  const { comId, cusComId, sourceRefId } = UrlParam.texts()
  if (comId || cusComId || sourceRefId) return unseen('cusComId', isNew)
  const label = t('listContractInfo.lblCusComName')
  return picked('cusComId', label, {
    ...isNew,
    required: true,
    from: 'customer',
    shows: 'cusComName',
  })
}

export const paperFields = (): Field<PaperContract>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('cusType', { ...isNew, preset: 1 }),
  unseen('contractType', { ...isNew, preset: 0 }),
  unseen('sourceType', isNew),
  unseen('sourceRefId', isNew),
  customer(),
  unseen('refOrderNo', isNew),
  text('title', label('lblTitle'), { ...isNew, max: 100, required: true }),
  text('title', t('editContractInfo.lblTitle'), { on: ['edit'], max: 100 }),
  date('startDate', label('lblStartDate'), {
    ...isNew,
    required: true,
    when: hasTerm,
  }),
  date('endDate', label('lblEndDate'), {
    ...isNew,
    required: true,
    when: hasTerm,
  }),
  date('rmNotifyTime', label('lblSignDate'), { ...isNew, required: true }),
  lines('summary', t('editContractInfo.lblSummary'), { max: 200 }),
  pictures('images', t('editContractInfo.lblImage'), { deletesFiles: true, keepsSaved: true }),
]

/** Where contracts on paper stand, perhaps only a customer's: they are complete from the start. Makers have their own list. */
export function paperList(comId?: number | string): string {
  const folder = '/html/company/contractInfo/'
  if (isMaker()) return `${folder}listFacContractInfo.html`
  const query = json2parameter({ ...(comId && { comId }), contractState: 3 })
  return `${folder}listContractInfo.html?${query}`
}
