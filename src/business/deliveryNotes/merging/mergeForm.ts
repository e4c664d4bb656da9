/*
 * Turns the notes named in the address into one. The server counts their products first; the
 * counted rows are then split into goods that can be changed and pieces without a product, and the
 * form is built around both. Saving posts the form together with the same ids. Goods list and form
 * depend on each other: the form contains the list and checks it, while the list asks the form for
 * its storage.
 */
import { part, RecordForm, text, toggle, unseen } from '#blocks/recordScreen'
import { lineList } from '#business/chips/reading'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { goodsLine, goodsLines, type NoteForm, remarkField } from '#business/deliveryNotes/form'
import type { ComProductId } from '#business/products'
import { loadList, rowsOf, t, UrlParam } from '#runtime'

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
  // The callback runs the whole function again with the same `hasFee`, so the ids are read anew as
  // well.
  const counted = await loadList<Counted>(
    document.querySelector('main')!,
    '/company/contractOrderInfo/ajax/countProductByOrderIds',
    { ids },
    () => showMergeForm({ hasFee }),
  )
  if (!counted) return
  const head: Partial<ContractOrderInfo> = counted.extra?.contractOrderInfo ?? {}
  const counts = rowsOf(counted.data)
  // Split off once, at loading: while one such row is here, `check` refuses every save of this
  // form.
  const unknown = counts.filter(({ productId }) => !productId)
  const goods = goodsLines({
    addText: label('btnAddProduct'),
    askDelete: label('askDelete'),
    countTitle: label('thTags'),
    // Has to stay a function: `form` is declared further down, and reading it before that line has
    // run would throw.
    storageId: () => form.values.storageId,
  })
  // Rows without a product become an empty array, which `flatMap` drops. With 3 of product 5 and 2
  // of no product, one line with 3 is given, and the 2 appear only in the list of unknown pieces.
  goods.give(
    counts.flatMap(({ productId, cnt, ...product }) =>
      productId ? goodsLine({ ...product, productId }, cnt) : [],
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
            unknown.map(({ productName, cnt }) => ({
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
    // The first reason found is the one shown; `undefined` lets the save through. `goods.lines` is
    // read at the time of the check, so lines added or deleted by then count.
    check: ({ cusComName, storageName }) => {
      if (!cusComName) return t('forms.empty', { label: t('common.lblCusComName') })
      if (!storageName) return t('forms.empty', { label: label('lblStorageName') })
      if (unknown.length) return label('msgUnknownProduct')
      return goods.lines.length ? undefined : label('msgNoProduct')
    },
    more: () => ({ ids }),
    save: '/company/contractOrderInfo/ajax/mergeOrders',
    savedText: label('msgMerged'),
    stores: 'change',
  })
}
