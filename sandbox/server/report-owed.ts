// Reports on linen that customers are owed, and on what went missing on the way.
import { type LostPiece, lostPieces } from '../world/lostPieces'
import { groupBy } from '../world/table'
import { type Calls, ok, type Request } from './call'
import { spreadsheet } from './download'

function askedPieces({ params, staff, world }: Request): LostPiece[] {
  const [cusComId, productId, staffId] = ['cusComId', 'productId', 'staffId'].map((name) =>
    params.number(name),
  )
  return lostPieces(world, staff.comId).filter(
    ({ chip, order }) =>
      (!cusComId || order.cusComId === cusComId) &&
      (!productId || chip.productId === productId) &&
      (!staffId || order.assistList.some((each) => each.staffId === staffId)),
  )
}

/** One row for each customer and product, and for each driver where they matter. */
function owedRows(request: Request, byStaff: boolean) {
  const asked = request.params.number('staffId')
  const driver = ({ order: { assistList } }: LostPiece) =>
    assistList.find((each) => each.staffId === asked) ?? assistList[0]!
  const key = (piece: LostPiece) =>
    [byStaff && driver(piece).staffId, piece.order.cusComId, piece.chip.productId].join()
  return [...groupBy(askedPieces(request), key).values()].map((pile) => {
    const { order, chip, productName } = pile[0]!
    const { staffId, nickname } = driver(pile[0]!)
    const getCnt = pile.filter(({ last }) => last.kind === 'collected').length
    return {
      ...(byStaff && { staffId, nickname }),
      cusComId: order.cusComId,
      cusComName: order.cusComName,
      productId: chip.productId,
      productName,
      getCnt,
      sendCnt: pile.length - getCnt,
      cnt: pile.length,
    }
  })
}

const heads = ['客户名称', '品类名称', '收货差欠', '送货差欠']

export const owedReports: Calls = {
  '/report/productChipInfo/ajax/loadMyOweData': (request) => ok(owedRows(request, false)),

  '/report/productChipInfo/exportMyOweData': (request) =>
    spreadsheet('差欠', [
      heads,
      ...owedRows(request, false).map((row) => [
        row.cusComName,
        row.productName,
        row.getCnt,
        row.sendCnt,
      ]),
    ]),

  '/report/productChipInfo/ajax/loadOweData': (request) => ok(owedRows(request, true)),

  '/report/productChipInfo/exportOweData': (request) =>
    spreadsheet('员工差欠', [
      ['员工', ...heads],
      ...owedRows(request, true).map((row) => [
        row.nickname ?? '',
        row.cusComName,
        row.productName,
        row.getCnt,
        row.sendCnt,
      ]),
    ]),

  /**
   * What lies at the laundry and isn't on its way back, of each customer: all that was collected and is still owed, as
   * their products count it. The reports above tell only of what went missing, so they say less.
   */
  '/workOrderReport/ajax/loadOweCountReport': ({ params, staff, world }) => {
    const cusComId = params.number('cusComId')
    const owed = world.products.where(
      (product) =>
        product.comId === staff.comId &&
        product.state === 1 &&
        product.oweCount > 0 &&
        (!cusComId || product.cusComId === cusComId),
    )
    const rows = [...groupBy(owed, (product) => product.cusComId)].map(([id, products]) => ({
      CUS_COM_ID: id,
      COM_NAME: world.companies.get(id)!.comName,
      oweCount: products.reduce((sum, each) => sum + each.oweCount, 0),
    }))
    return ok(rows)
  },
}
