import { date, type Field, lines, pictures, text, unseen, type Values } from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import { getLoginInfo, isCode, t } from '#runtime'

const label = (key: string) => t(`addContractInfo.${key}`)

/** As it is sent; nobody sees its `cusType`. */
interface PaperContract extends ContractInfo {
  cusType: 1
}

/** The receipt for a delivery holds for nothing but itself. */
const hasTerm = ({ sourceType }: Values<PaperContract>) => !isCode(sourceType, 4)

const isNew = { on: ['add' as const] }

export const paperFields = (): Field<PaperContract>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('cusType', { ...isNew, preset: 1 }),
  unseen('contractType', { ...isNew, preset: 0 }),
  unseen('sourceType', isNew),
  unseen('sourceRefId', isNew),
  unseen('cusComId', isNew),
  unseen('refOrderNo', isNew),
  text('title', label('lblTitle'), { ...isNew, max: 100, required: true }),
  text('title', t('editContractInfo.lblTitle'), { on: ['edit'], max: 100 }),
  date('startDate', label('lblStartDate'), {
    ...{ ...isNew, required: true, when: hasTerm },
    notAfter: 'endDate',
  }),
  date('endDate', label('lblEndDate'), {
    ...{ ...isNew, required: true, when: hasTerm },
    notBefore: 'startDate',
  }),
  date('rmNotifyTime', label('lblSignDate'), { ...isNew, required: true }),
  lines('summary', t('editContractInfo.lblSummary'), { max: 200 }),
  pictures('images', t('editContractInfo.lblImage'), { deletesFiles: true, keepsSaved: true }),
]

/** Linen makers have a list of their own. */
export const paperList = (comId: number | string = ''): string =>
  getLoginInfo().comType === '03'
    ? '/html/company/contractInfo/listFacContractInfo.html'
    : `/html/company/contractInfo/listContractInfo.html?comId=${comId}`
