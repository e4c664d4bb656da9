// The calls that most kinds of records have: list, load, save, update, delete.
//
//   export const comBusinessUnit = recordCalls('/company/comBusinessUnit/ajax/', 'ComBusinessUnit', {
//     table: (world) => world.businessUnits,
//     read: (params) => ({ unitName: params.text('unitName') }),
//   })
import type { World } from '../world'
import { now } from '../world/calendar'
import type { Table } from '../world/table'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

interface Row {
  id: number
  comId: number
  sort: number
  createTime: string
}

interface Kind<T extends Row> {
  table: (world: World) => Table<T, 'id'>
  /** What a form tells of the record. */
  read: (params: Params) => Omit<T, 'id' | 'comId' | 'createTime'>
  /** Fields by parts of which the list can be searched. */
  search?: (keyof T & string)[]
}

export function recordCalls<T extends Row>(
  path: string,
  name: string,
  { table, read, search = [] }: Kind<T>,
): Calls {
  /** Companies see their own records only. */
  const find = ({ world, staff, params }: Request) => {
    const row = table(world).get(params.text('id'))
    return row?.comId === staff.comId ? row : undefined
  }
  const missing = () => refuse('记录不存在！')
  return {
    [`${path}load${name}List`]: ({ world, staff, params }) => {
      const rows = table(world)
        .where((row) => row.comId === staff.comId)
        .filter((row) => search.every((field) => String(row[field]).includes(params.text(field))))
        .sort((a, b) => a.sort - b.sort)
      return ok(page(rows, params))
    },
    [`${path}load${name}`]: (request) => {
      const row = find(request)
      return row ? ok(row) : missing()
    },
    [`${path}save${name}`]: save(({ world, staff, params }) => {
      const row = { ...read(params), comId: staff.comId, createTime: now() }
      return ok(table(world).add(row as Omit<T, 'id'>))
    }),
    [`${path}update${name}`]: (request) => {
      const row = find(request)
      return row ? ok(Object.assign(row, read(request.params))) : missing()
    },
    [`${path}updateState`]: (request) => {
      const row = find(request)
      if (row && request.params.number('state') === 3) table(request.world).remove(row.id)
      return row ? ok() : missing()
    },
  }
}
