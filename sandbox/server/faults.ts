// Faults on demand: how the client fares when the server refuses, hesitates, answers oddly or can't be reached.
// To look at screens by hand, say in the browser's console which fault every answer has, for example
// document.cookie = 'sandbox-fault=hostile; path=/'

export interface Fault {
  /** Part of the addresses it is for; all addresses without it. */
  path?: string
  kind:
    | 'offline' // the connection breaks before the server has done anything
    | 'lost' // the server does its work, then the connection breaks before the answer
    | 'slow' // the answer takes `delay` milliseconds longer
    | 'status' // nothing is done, the answer is a page of an HTTP error `status`
    | 'garbled' // the server does its work, but the answer can't be read
    | 'refuse' // nothing is done, the answer is a refusal with `message`
    | 'hostile' // every text of the answer is markup, a script, a strange address or far too long
    | 'absent' // the answer has null in the place of its lists and records
    | 'hollow' // its records are there, with nothing in them but numbers and codes
  /** For how many requests: once without it, with 0 until `mend`. */
  times?: number
  delay?: number
  status?: number
  message?: string
}

export class Faults {
  private waiting: Fault[] = []

  add(fault: Fault) {
    this.waiting.push({ times: 1, ...fault })
  }

  /** The fault that the next request to this address meets, if any; a request can name its own. */
  find(path: string, named?: string): Fault | undefined {
    const fault = this.waiting.find((fault) => path.includes(fault.path ?? ''))
    return fault ?? (named ? { kind: named as Fault['kind'], times: 0 } : undefined)
  }

  mend() {
    this.waiting = []
  }

  use(fault: Fault) {
    if (!--fault.times!) this.waiting = this.waiting.filter((each) => each !== fault)
  }
}
