// What the modules are written with: a table of addresses, each with the function that answers it. `modules.ts` lists
// the tables.
//
//   export const deptInfo: Calls = {
//     '/company/deptInfo/ajax/loadDeptInfo': ({ params, world }) => ok(world.depts.get(params.text('deptId'))),
//   }
import type { World } from '../world'
import type { Person } from '../world/people'
import type { Member } from '../world/staff'
import type { Download } from './download'
import type { Params } from './params'
import type { Site } from './site'

export interface Answer {
  /** 0 for success, -1 for a refusal; what else there is depends on the call. */
  state: number | string | boolean
  message?: string
  data?: unknown
  [more: string]: unknown
}

/** What a call gets that needs no sign-in. */
export interface Visit {
  params: Params
  world: World
  /** What the server remembers besides its records: sign-ins, SMS codes. */
  site: Site
  /** Scheme and host that the client called. */
  origin: string
  /** The login token, if the client sent one. */
  token: string
}

export interface Request extends Visit {
  /** The signed-in person; `staff.comId` is the company they work in at the moment. */
  staff: Person
  /** What they are in that company; absent for a person without a company. */
  member: Member | undefined
}

/** A call that answers nothing doesn't know what it was asked for: HTTP 404. */
type Run<Given> = (given: Given) => Answer | Download | undefined

interface Marked<Given> {
  run: Run<Given>
  saves: boolean
}

type Call = Run<Request> | Marked<Request> | { open: Run<Visit> | Marked<Visit> }

export type Calls = Record<string, Call>

/** Marks a call that stores or changes something: the same request is done once, and refused as a repeat from then on. */
export const save = <Given = Request>(run: Run<Given>): Marked<Given> => ({ run, saves: true })

/** Marks a call that needs no sign-in. */
export const open = (call: Run<Visit> | Marked<Visit>) => ({ open: call })

/** Calls of the platform itself: nobody else gets an answer. */
export const forAdministrators = (calls: Calls): Calls =>
  Object.fromEntries(
    Object.entries(calls).map(([path, call]): [string, Call] => {
      if ('open' in call) return [path, call]
      const { run, saves } = 'run' in call ? call : { run: call, saves: false }
      const guarded: Run<Request> = (request) =>
        request.staff.superStaff ? run(request) : refuse('没有权限！')
      return [path, { run: guarded, saves }]
    }),
  )

export const ok = (data?: unknown, more: object = {}): Answer => ({
  state: 0,
  message: '',
  data,
  ...more,
})

export const refuse = (message: string, more: object = {}): Answer => ({
  state: -1,
  message,
  ...more,
})

/** Answers with a question; the client sends the request again once the user agrees. */
export const ask = (message: string, state = -2, more: object = {}): Answer => ({
  state,
  message,
  ...more,
})

/** The rows that `page` and `pageSize` ask for; all of them without a `pageSize`, or when it is -1. */
export function page<Row>(rows: Row[], params: Params) {
  const pageNo = params.number('page') || 1
  const asked = params.number('pageSize')
  const pageSize = asked > 0 ? asked : Math.max(rows.length, 1)
  return {
    entities: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize),
    entityCount: rows.length,
    pageCount: Math.ceil(rows.length / pageSize),
    pageNo,
  }
}
