/*
 * Puts a room type and its linen into one form that is saved as JSON. The linen is a part of the
 * record form: it is filled once the record has loaded, and gives its lines as `productList`.
 * Lines taken out are missing there, and their ids go into the address instead. A call to `load`
 * makes it a form for changes.
 */
import { pick } from '#blocks/form'
import { StoredLineForm } from '#blocks/lineForm'
import { part, RecordForm } from '#blocks/recordScreen'
import type { ComCusRoomInfo, ComCusRoomProductRef } from '#business/rooms'
import { roomFields } from '#business/rooms/fields'
import { addQuery, t } from '#runtime'

const text = (key: string) => t(`comCusRoomInfo.${key}`)

/** The id of a line that isn't stored yet is empty; numbers are as typed. */
type Line = Pick<ComCusRoomProductRef, 'productId' | 'refProductId' | 'productName'> &
  Record<'id' | 'qty', number | string>

/** A room type with the linen of one room: a new one, or with a call to `load` it one that is changed. */
export function roomForm({
  save,
  ...where
}: { save: string } & ({ load: string } | { list: string })): void {
  // Reads `form`, which is declared further down, so it must not run before both forms are built.
  async function chooseLinen(): Promise<Line[]> {
    const { cusComId } = form.values
    const offered = { excludeSys: 1, onlyCusProduct: false, notAddProduct: true }
    const products = await pick('product', { isMultiple: true, params: { cusComId, ...offered } })
    const listed = linen.lines.map(({ productName }) => productName)
    // Products without a `productId` can only be told apart by name, so those whose name is
    // already listed are left out.
    return products
      .filter(({ productId, productName }) => productId || !listed.includes(productName))
      .map(({ productId, refProductId, productName }) => ({
        productId,
        refProductId,
        productName,
        id: '',
        qty: '',
      }))
  }

  const linen = new StoredLineForm<Line>({
    heading: text('lblLinen'),
    title: ({ productName }) => productName,
    // The name stands in where there is no product id yet.
    id: ({ productId, productName }) => productId || productName,
    columns: [{ name: 'qty', title: t('common.lblQty'), kind: 'count' }],
    adding: {
      text: text('btnAddProduct'),
      choose: chooseLinen,
    },
    deletesAll: true,
    askDelete: 'load' in where && text('askDeleteProduct'),
    // Only a form for changes sends ids: the stored one for a kept line, an empty one for other
    // lines.
    fields: (all) => ({
      productList: all
        .filter(({ state }) => state !== 'deleted')
        .map(({ line: { id, productId, refProductId, qty }, state }) => ({
          ...('load' in where && { id: state === 'kept' ? id : '' }),
          productId,
          refProductId,
          qty,
        })),
    }),
  })

  const form: RecordForm<ComCusRoomInfo> = new RecordForm<ComCusRoomInfo>({
    ...where,
    fields: [
      ...roomFields(),
      {
        ...part(linen),
        // A stored line without a quantity gets 0, which passes the check below; a blank wouldn't.
        complete: ({ data }) =>
          linen.load(
            (data?.productList ?? []).map((line: Line) => ({ ...line, qty: line.qty ?? 0 })),
          ),
      },
    ],
    isJson: true,
    /** The server learns from the address which lines are gone. */
    get save() {
      // A getter, so that the address follows the lines as they are when it is read: with 5 and 8
      // deleted it ends in `delRefId=5,8`.
      const delRefId = linen.all.flatMap(({ line, state }) => (state === 'deleted' ? line.id : []))
      return delRefId.length ? addQuery(save, `delRefId=${delRefId.join()}`) : save
    },
    check: () =>
      linen.lines.length && linen.lines.every(({ qty }) => String(qty ?? '').trim())
        ? undefined
        : text('msgNoProduct'),
    failure: t('common.msgSystemError'),
  })
}
