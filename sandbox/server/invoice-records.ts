// Records of the tax platform: all their fields are texts, and a form changes those that it has.
import type { World } from '../world'
import type { Table } from '../world/table'
import type { Calls } from './call'
import { recordCalls } from './records'

interface Row {
  id: number
  comId: number
  createTime: string
}

interface Kind<T extends Row> {
  table: (world: World) => Table<T, 'id'>
  search?: string[]
}

export const textRecords = <T extends Row>(
  path: string,
  name: string,
  { table, search }: Kind<T>,
): Calls =>
  recordCalls<T>(path, name, {
    table,
    search: search as (keyof T & string)[],
    isJson: true,
  })
