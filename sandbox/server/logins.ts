// Who is signed in. A client proves it with a token, which changes now and then.
import { randomUUID } from 'node:crypto'

interface Login {
  staffId: number
  token: string
  /** Requests under way while the token changed still carry the old one. */
  before: string
  uses: number
}

const usesOfToken = 20

export class Logins {
  private all: Login[] = []

  begin(staffId: number): string {
    const token = randomUUID()
    this.all.push({ staffId, token, before: token, uses: 0 })
    return token
  }

  find(token: string): Login | undefined {
    return this.all.find((login) => login.token === token || login.before === token)
  }

  /** Counts a use of the token; gives the new one when it is time for it, or when the client still has the old one. */
  renew(login: Login, token: string): string | undefined {
    if (token !== login.token) return login.token
    if (++login.uses % usesOfToken) return undefined
    login.before = login.token
    login.token = randomUUID()
    return login.token
  }

  end(token: string) {
    this.all = this.all.filter((login) => login !== this.find(token))
  }

  endAll(staffId: number) {
    this.all = this.all.filter((login) => login.staffId !== staffId)
  }
}
