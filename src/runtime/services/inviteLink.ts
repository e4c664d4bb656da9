// Links by which people invite others.
import { json2parameter } from '#runtime'

/** What an address holds of a visit, and nobody else can use. */
const ofVisit = ['_', 'token', 'code', 'state']

/** A link with which somebody invites: in place of whoever did before, if the address has been shared already. */
export function inviteLink(address: string, inviter: string | object): string {
  const link = new URL(address, location.href)
  for (const name of ofVisit) link.searchParams.delete(name)
  const query = typeof inviter === 'string' ? inviter : json2parameter(inviter)
  for (const [name, value] of new URLSearchParams(query)) link.searchParams.set(name, value)
  link.hash = ''
  return link.href
}
