// Reports on single pieces of linen: where they have been, how often they were washed, and which lie idle.
import type { Step, StepKind } from '../world/chipLife'
import { groupBy } from '../world/table'
import { companyPieces, isAtCustomer, isHere, type Piece } from '../world/whereabouts'
import { type Calls, ok, page, type Request } from './call'
import type { Params } from './params'

/**
 * Works out reports on single pieces from their life, a list of steps that each have a kind and a
 * time. A handler starts from the pieces of the caller's company, either all or those whose codes
 * the request names, and narrows them by period, idle time or place. It then makes rows of single
 * steps or months, or piles like pieces up with a count and the longest wait. Nothing is stored
 * between requests, and no piece is changed.
 */
const kindNames: Record<StepKind, string> = {
  booked: '入库',
  moved: '调拨入库',
  returned: '回收入库',
  collected: '收货',
  reclaimed: '回厂校验',
  washed: '洗净入库',
  sent: '送货',
  missing: '送货',
}

const pieces = ({ world, staff }: Request) => companyPieces(world, staff.comId)

/** Those whose codes are asked for, in the order in which they are asked. */
function asked(request: Request, name: string): Piece[] {
  // The map holds the caller's own pieces alone, so a code that isn't among them drops out below
  // without an error. Codes are put in capitals before the lookup, so chipCode has to be kept in
  // capitals too. The set drops repeats: ab1, AB1 and c2 are looked up as AB1 and C2.
  const known = new Map(pieces(request).map((piece) => [piece.chip.chipCode, piece]))
  const codes = new Set(request.params.split(name).map((code) => code.trim().toUpperCase()))
  return [...codes].flatMap((code) => known.get(code) ?? [])
}

/**
 * Days are compared as text, which works while both sides are written year first with leading
 * zeros. Cutting the time down to its day makes the whole of the last day count, and an empty
 * bound leaves that end open.
 */
const inPeriod = (params: Params) => {
  const [from, to] = [params.text('startDate'), params.text('endDate')]
  return ({ time }: Step) =>
    (!from || time.slice(0, 10) >= from) && (!to || time.slice(0, 10) <= to)
}

/** A piece has been used once each time it is checked in washed. */
const usesOf = ({ life }: Piece) => life.filter(({ kind }) => kind === 'washed')

const named = ({ chip, productName }: Piece) => ({
  chip_code: chip.chipCode,
  product_name: productName,
})

/** Counts pieces by what they have in common; `days` is how long the first of them has been there. */
const counted = <Row extends object>(list: Piece[], rowOf: (piece: Piece) => Row) =>
  [...groupBy(list, (piece) => JSON.stringify(rowOf(piece))).values()].map((pile) => ({
    ...rowOf(pile[0]!),
    count: pile.length,
    days: Math.max(...pile.map(({ days }) => days)),
  }))

/**
 * A missing piece is told first, wherever its chip is said to be. In storage the last step gives
 * the word, so a washed piece reads 洗净入库.
 */
const stateOf = ({ chip, last }: Piece) => {
  if (last.kind === 'missing') return '未送达'
  if (chip.place === 'storage') return kindNames[last.kind]
  return { customer: '送货', 'under way': '配送途中', washing: '收货' }[chip.place]
}

export const chipReports: Calls = {
  '/storage/productChipInfo/ajax/queryChipFlowList': (request) => {
    const { params, world } = request
    const comName = (id: number) => world.companies.get(id)?.comName ?? ''
    // Rows stay together by piece, in the order of the codes. reverse works in place, but filter
    // has already made a new array, so life keeps its order.
    const rows = asked(request, 'chipCodes').flatMap((piece) =>
      piece.life
        .filter(inPeriod(params))
        .reverse()
        .map(({ time, kind, cusComId }) => ({
          ...named(piece),
          operType: kindNames[kind],
          create_time: time,
          COM_NAME: comName(cusComId),
          note: kind === 'missing' ? '送达时未读到' : '',
        })),
    )
    return ok(rows)
  },

  '/report/ajax/getCountListChipsRate': (request) => {
    const { params } = request
    const list = params.has('chipCode') ? asked(request, 'chipCode') : pieces(request)
    // One row for each piece and month: washings on 2024-03-02, 2024-03-20 and 2024-04-01 give 2
    // for March and 1 for April. A month without any gets no row.
    const rows = list.flatMap((piece) =>
      [...groupBy(usesOf(piece).filter(inPeriod(params)), ({ time }) => time.slice(0, 7))].map(
        ([use_month, uses]) => ({ ...named(piece), use_month, chips_count: uses.length }),
      ),
    )
    rows.sort((a, b) => b.use_month.localeCompare(a.use_month) || b.chips_count - a.chips_count)
    return ok(page(rows, params))
  },

  '/report/ajax/getCountListChipsUsage': (request) => {
    const rows = asked(request, 'chipCode').map((piece) => ({
      ...named(piece),
      chips_count: usesOf(piece).filter(inPeriod(request.params)).length,
    }))
    return ok(page(rows, request.params))
  },

  '/report/ajax/getListChipsUsedRecode': (request) => {
    const { params, world } = request
    // Only the first piece found is reported on. An unknown code must leave here, since the answer
    // below reads the piece's first step.
    const [piece] = asked(request, 'chipCode')
    if (!piece) return ok(page([], params))
    const isAsked = inPeriod(params)
    const rows = usesOf(piece)
      .filter((use) => isAsked(use) && use.time.startsWith(params.text('useMonth')))
      .reverse()
      .map((use) => {
        // indexOf compares by identity, so the steps must come from life uncopied. The customer is
        // taken from the step just before the washing; if there is none, it falls back to 0.
        const { cusComId = 0 } = piece.life[piece.life.indexOf(use) - 1] ?? {}
        return {
          ...named(piece),
          cus_com_name: world.companies.get(cusComId)?.comName ?? '',
          create_time: use.time,
        }
      })
    return ok(page(rows, params), { chipInfo: { createTime: piece.life[0]!.time } })
  },

  '/report/ajax/countChipsInfo': (request) => {
    const isAsked = inPeriod(request.params)
    // Here the period is held against a piece's first step, not its washings.
    const used = pieces(request).filter(({ life }) => isAsked(life[0]!))
    const rows = counted(used, ({ productName }) => ({ product_name: productName }))
    return ok(rows.map(({ count, days, ...row }) => ({ ...row, chips_count: count })))
  },

  /** What hasn't moved since a day, or for a while at all. */
  '/report/ajax/countChipsNotUsed': (request) => {
    const since = request.params.text('startDate')
    // The day itself counts: with 2024-05-10, a piece last moved that afternoon is still listed.
    const idle = pieces(request).filter(({ last }) => !since || last.time.slice(0, 10) <= since)
    const rows = counted(idle, (piece) => ({
      product_name: piece.productName,
      product_id: piece.chip.productId,
      chip_state: stateOf(piece),
    }))
    return ok(rows.map(({ count, ...row }) => ({ ...row, chips_count: count })))
  },

  '/report/ajax/loadTimeoutChipForCus': (request) => {
    const { params, world } = request
    const [productId, days] = [params.number('productId'), params.number('days')]
    // The limit itself is left out: with 30 days, a piece of 30 stays off the list and one of 31
    // is on it.
    const idle = pieces(request).filter(
      (piece) =>
        isAtCustomer(piece) &&
        piece.days > days &&
        (!productId || piece.chip.productId === productId),
    )
    const rows = counted(idle, ({ productName, chip, last }) => ({
      product_name: productName,
      com_name: world.companies.get(chip.cusComId || last.cusComId)?.comName ?? '',
    }))
    return ok(rows.map(({ count, ...row }) => ({ ...row, cnt: count })))
  },

  '/report/productChipInfo/loadNotOutChipData': (request) => {
    // Without dayCount the limit is -1, because the strict comparison would drop pieces of 0 days
    // if it were 0.
    const limit = request.params.has('dayCount') ? request.params.number('dayCount') : -1
    const kept = pieces(request).filter((piece) => isHere(piece) && piece.days > limit)
    const rows = counted(kept, ({ productName }) => ({ product_name: productName }))
    return ok(rows.map(({ count, days, ...row }) => ({ ...row, cnt: count })))
  },
}
