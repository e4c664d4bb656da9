// The calls that most kinds of records have: list, load, save, update, delete.
//
//   export const comBusinessUnit = recordCalls('/company/comBusinessUnit/ajax/', 'ComBusinessUnit', {
//     table: (world) => world.businessUnits,
//     read: (params) => ({ sort: params.number('sort') }),
//   })
import type { World } from '../world'
import { now } from '../world/calendar'
import type { Table } from '../world/table'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

interface Row {
  id: number
  comId: number
  sort?: number
  createTime: string
}

interface Kind<T extends Row> {
  table: (world: World) => Table<T, 'id'>
  /** The record is saved as JSON, not as a form. */
  isJson?: boolean
  /** What of it is more than a text; all texts are kept as they are sent. */
  read?: (params: Params, world: World) => Partial<T>
  /** What a new one begins with besides. */
  begin?: Partial<T>
  /** Fields by parts of which the list can be searched. */
  search?: (keyof T & string)[]
  /** The platform keeps them, of all companies. */
  ofPlatform?: true
}

/** Which record it is, and whose, isn't for the sender to say. */
function textsIn(sent: Params): Record<string, string> {
  const { id, comId, ...texts } = sent.texts()
  return texts
}

export function recordCalls<T extends Row>(
  path: string,
  name: string,
  { table, isJson, read, begin, search = [], ofPlatform }: Kind<T>,
): Calls {
  /** Companies see their own records only. */
  const isSeen = ({ staff }: Request, row: T) => ofPlatform || row.comId === staff.comId
  const find = (request: Request, id = '') => {
    const row = table(request.world).get(id)
    return row && isSeen(request, row) ? row : undefined
  }
  const sent = ({ params }: Request) => (isJson ? params.json : params)
  const given = (request: Request) => {
    const fields = sent(request)
    return { ...textsIn(fields), ...read?.(fields, request.world) } as Partial<T>
  }
  const missing = () => refuse('记录不存在！')
  const calls: Calls = {
    [`${path}load${name}List`]: (request) => {
      const { world, params } = request
      const rows = table(world)
        .where((row) => isSeen(request, row))
        .filter((row) => search.every((field) => String(row[field]).includes(params.text(field))))
        .sort((a, b) => (a.sort ?? 0) - (b.sort ?? 0))
      return ok(page(rows, params))
    },
    [`${path}load${name}`]: (request) => {
      const row = find(request, request.params.text('id'))
      return row ? ok(row) : missing()
    },
    [`${path}save${name}`]: save((request) => {
      const { world, staff } = request
      const own = ofPlatform ? {} : { comId: staff.comId }
      const fields = given(request)
      // Some forms let the user say when it was.
      const createTime = fields.createTime || now()
      const row = { ...begin, ...fields, ...own, createTime }
      return ok(table(world).add(row as never))
    }),
    [`${path}update${name}`]: save((request) => {
      const row = find(request, sent(request).text('id'))
      return row ? ok(Object.assign(row, given(request))) : missing()
    }),
    [`${path}updateState`]: save((request) => {
      const [id] = request.params.list('id')
      const row = find(request, id)
      if (row && request.params.number('state') === 3) table(request.world).remove(row.id)
      return row ? ok() : missing()
    }),
  }
  return ofPlatform ? forAdministrators(calls) : calls
}
