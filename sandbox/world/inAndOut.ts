// What came into the storages of a company and went out of them, kind by kind.
import type { CompanyProductInfo } from '#business/products'
import { linesOf } from './deliveryNotes'
import { countGoods } from './inventory'
import type { World } from './world'

interface Asked {
  comId: number
  /** 0 for all. */
  cusComId: number
  /** For all customers and from the beginning until now. */
  isWhole: boolean
  /** Whether something of that moment counts. */
  isIn: (time: string) => boolean
}

interface Movement {
  storageId: number
  productId: number
  kind: 'inqty' | 'backqty' | 'outqty'
  qty: number
}

function movements(world: World, { cusComId, isIn }: Asked): Movement[] {
  const isAsked = (row: { cusComId: number; createTime: string; state: number }) =>
    row.state === 1 && isIn(row.createTime) && (!cusComId || row.cusComId === cusComId)
  const came = world.receipts.where(isAsked).flatMap(({ storageId, orderType, detailList }) => {
    const kind = orderType === 2 ? 'backqty' : 'inqty'
    return detailList.map(({ productId, qty }) => ({ storageId, productId, kind, qty }) as const)
  })
  const left = world.notes
    // What was merged stands on the other note.
    .where((note) => isAsked(note) && !note.mergeToOrderId)
    .flatMap((note) =>
      linesOf(world, note).map(
        ({ productId, realQty: qty }) =>
          ({ storageId: note.storageId, productId, kind: 'outqty', qty }) as const,
      ),
    )
  const moved = world.transfers
    .where(({ state, orderState, createTime }) => state === 1 && orderState > 0 && isIn(createTime))
    .flatMap(({ outStorageId: storageId, storageTransferOrderDetailList: lines }) =>
      lines.map(
        ({ refProductId: productId, qty }) =>
          ({ storageId, productId, kind: 'outqty', qty }) as const,
      ),
    )
  return [...came, ...left, ...(cusComId ? [] : moved)]
}

export function inAndOut(world: World, asked: Asked) {
  const storages = world.storages.where(({ comId, state }) => comId === asked.comId && state === 1)
  const all = movements(world, asked)
  const stock = new Map(storages.map(({ storageId }) => [storageId, countGoods(world, storageId)]))
  const figures = ({ comProductId, productName }: CompanyProductInfo) =>
    storages.flatMap(({ storageId }) => {
      const own = all.filter(
        (each) => each.storageId === storageId && each.productId === comProductId,
      )
      const sum = (kind: Movement['kind']) =>
        own.reduce((result, each) => result + (each.kind === kind ? each.qty : 0), 0)
      const goods = stock.get(storageId)!.find((each) => each.productName === productName)
      if (!own.length && !goods) return []
      const counts = { inqty: sum('inqty'), backqty: sum('backqty'), outqty: sum('outqty') }
      const invqty = goods?.systemQty ?? 0
      // A storage began with linen that nobody wrote a receipt for: what is there, or has left, once came in.
      if (asked.isWhole) counts.inqty = invqty + counts.outqty - counts.backqty
      return [
        {
          storage_id: storageId,
          product_name: productName,
          ...counts,
          invqty,
        },
      ]
    })
  const kinds = world.companyProducts
    .where(({ comId }) => comId === asked.comId)
    .map((product) => ({ product, figures: figures(product) }))
    .filter(({ figures }) => figures.length)
  return { storages, kinds }
}
