import { asSeen, type DecidedBy, loadAgain } from '#blocks/decision'
import { part, RecordForm, text, toggle, unseen } from '#blocks/recordScreen'
import { lineList } from '#business/chips/reading'
import { type ContractOrderInfo, notesOf, whyNotMerged } from '#business/deliveryNotes'
import { goodsLine, goodsLines, type NoteForm, remarkField } from '#business/deliveryNotes/form'
import type { ComProductId } from '#business/products'
import { render, stateBox } from '#kit'
import { loadList, rowsOf, t, tellNewsFromHere, UrlParam } from '#runtime'
import { loadNotes, notesAsSeen } from './mergedNotes'

const label = (key: string) => t(`mergeOutOrders.${key}`)

/** What the notes hold of a product. */
interface Counted {
  /** Absent of pieces that nobody knows. */
  productId?: ComProductId
  productName: string
  spec: string
  color: string
  unit: string
  cnt: number
  salePrice?: number
}

const countCall = '/company/contractOrderInfo/ajax/countProductByOrderIds'

const productCounts: DecidedBy<Counted[]> = (counts) => ({
  content: counts.map(({ productName, cnt }) => [productName, cnt]),
})

/** What the new note takes over from those before it. */
const carried = [
  'sourceType',
  'storageId',
  'storageName',
  'feeFlag',
  'cusComId',
  'cusComName',
  'cusCredentialName',
  'cusDeptId',
  'cusDeptName',
] as const

/** The address tells the notes. Washing companies also say whether the goods count for the washing fee. */
export async function showMergeForm({ hasFee = false } = {}): Promise<void> {
  const { ids = '' } = UrlParam.texts()
  const main = document.querySelector('main')!
  const again = () => showMergeForm({ hasFee })
  const [counted, notes] = await Promise.all([
    loadList<Counted>(main, countCall, { ids }, again),
    loadNotes(ids.split(',')),
  ])
  if (!counted) return
  // The list that has led here may be old.
  const reason = notes.length ? whyNotMerged(notes) : undefined
  if (reason) {
    tellNewsFromHere()
    render(stateBox('failed', reason, again), main)
    return
  }
  const head: Partial<ContractOrderInfo> = counted.extra?.contractOrderInfo ?? {}
  let shown = rowsOf(counted.data)
  const list = notesOf(head.storageId)
  const unknown = () => shown.filter(({ productId }) => !productId)
  const goods = goodsLines({
    addText: label('btnAddProduct'),
    askDelete: label('askDelete'),
    countTitle: label('thTags'),
    storageId: () => form.values.storageId,
  })
  const take = (counts: Counted[]): Counted[] => {
    shown = counts
    goods.give(
      counts.flatMap(({ productId, cnt, ...product }) =>
        productId ? goodsLine({ ...product, productId }, cnt) : [],
      ),
      counts,
    )
    return counts
  }
  take(shown)
  // There is nothing to merge here any more.
  const leave = () => form.leaveTo(list)
  const areNotesAsSeen = notesAsSeen(notes, leave)
  // Somebody may have put one of the notes right.
  const areCountsAsSeen = asSeen(
    () => [shown],
    productCounts,
    () =>
      loadAgain<Counted[], Counted[]>(
        countCall,
        { ids },
        ({ data }) => ({ now: take(data) }),
        leave,
      ),
  )
  const form: RecordForm<NoteForm> = new RecordForm<NoteForm>({
    fields: [
      ...carried
        .filter((name) => name !== 'feeFlag' && name !== 'cusComName' && name !== 'storageName')
        .map((name) => unseen<NoteForm>(name)),
      text('cusComName', t('common.lblCusComName'), { fixed: true }),
      text('storageName', label('lblStorageName'), { fixed: true }),
      part({
        view: () =>
          lineList(
            unknown().map(({ productName, cnt }) => ({
              text: `${productName}(${cnt})`,
              isKnown: false,
            })),
          ),
      }),
      part(goods),
      ...(hasFee ? [toggle<NoteForm>('feeFlag', label('lblFeeFlag'))] : []),
      remarkField(),
    ],
    defaults: {
      sourceType: '1',
      feeFlag: '1',
      ...Object.fromEntries(
        carried.filter((name) => head[name] != null).map((name) => [name, String(head[name])]),
      ),
    },
    check: ({ cusComName, storageName }) => {
      if (!cusComName) return t('forms.empty', { label: t('common.lblCusComName') })
      if (!storageName) return t('forms.empty', { label: label('lblStorageName') })
      if (unknown().length) return label('msgUnknownProduct')
      return goods.lines.length ? undefined : label('msgNoProduct')
    },
    more: () => ({ ids }),
    save: '/company/contractOrderInfo/ajax/mergeOrders',
    savedText: label('msgMerged'),
    isAsSeen: async (wasTried) =>
      // The server may not have told of any.
      (!notes.length || (await areNotesAsSeen(wasTried))) && (await areCountsAsSeen(wasTried)),
    repeats: { lookIn: list },
  })
}
