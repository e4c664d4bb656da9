// What the tax platform wants before it answers anything else. Whoever asks it meanwhile makes it send another code, so
// all screens of the device know of the one demand, and ask nothing by themselves until it is over.
//
//   what happens                              the demand   what the page asks without its user
//   the platform refuses with a demand        is open      waits, and says so
//   it is met, or the user wants to try       is over      is asked again
//   a code is refused                         is over      waits for its user: it may bring another code
//   its time is over, or the login is another is over      waits for its user
import { getWorker } from '#runtime'

export const FACE = 70001
export const PATIENCE = 70002

interface Demand {
  code: number
  message: string
  since: number
  /** Another login's demands are others. */
  worker: string
}

const KEY = 'taxDemand'
export const MINUTE = 60_000

export function openDemand(): Demand | undefined {
  const demand: Demand | null = JSON.parse(localStorage.getItem(KEY) ?? 'null')
  if (demand?.worker !== getWorker()) return undefined
  // Somebody else may have met it by then, and a code that was lost has to be replaced.
  const lasts = demand.code === PATIENCE ? 1 : 5
  return Date.now() < demand.since + lasts * MINUTE ? demand : undefined
}

export const noteDemand = (code: number, message: string): void =>
  localStorage.setItem(
    KEY,
    JSON.stringify({ code, message, since: Date.now(), worker: getWorker() } satisfies Demand),
  )

export const endDemand = (): void => localStorage.removeItem(KEY)

let waiting: (() => unknown) | undefined

/** Users repeat by themselves what was refused to them. A page has one question that it asks without them. */
export function waits(ask: () => unknown): void {
  waiting = ask
}

export const askAgain = (): void => {
  endDemand()
  waiting?.()
}
