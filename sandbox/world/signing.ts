// Contracts, and how they are signed electronically at the platform for signing.
import type { ContractInfo, ContractSigner } from '#business/contracts'
import { signFor } from './arrival'
import { now } from './calendar'
import type { Contract, Note } from './notes'
import type { Person } from './people'
import type { World } from './world'

/** What two companies agreed on for good, as far as there is anything. */
export const washingContract = ({ contracts }: World, comId: number, cusComId: number) =>
  contracts.find(
    (each) => each.comId === comId && each.cusComId === cusComId && each.sourceType === 0,
  )

export const receiptContract = (
  { contracts }: World,
  { id }: Pick<Note, 'id'>,
): Contract | undefined =>
  contracts.find((each) => each.sourceType === 4 && each.sourceRefId === id && each.state === 1)

export function newContract(
  world: World,
  [comId, cusComId]: [number, number],
  given: Partial<Contract> & { customer?: Partial<ContractSigner> },
): Contract {
  const { customer, ...more } = given
  const [comName, cusComName] = [comId, cusComId].map((id) => world.companies.get(id)!.comName)
  const founder = world.members.find(
    (each) => each.comId === comId && each.roles.includes('ROLE_CREATER'),
  )
  const company = (name = ''): ContractSigner => ({ signType: 1, signUser: '', cusComName: name })
  return world.contracts.add({
    title: '布草洗涤服务合同',
    comId,
    comName: comName!,
    cusComId,
    cusComName: cusComName!,
    contractType: 1,
    contractState: 3,
    sourceType: 0,
    sourceRefId: 0,
    signerList: [company(comName), { ...company(cusComName), ...customer }],
    signed: [false, false],
    createUser: founder?.staffId ?? 0,
    createTime: now(),
    state: 1,
    ...more,
  })
}

const log = (contract: Contract, note: string) => {
  contract.logList = [...(contract.logList ?? []), { createTime: now(), note }]
}

/** From now on its parties can sign it at the platform, each at an address of its own. */
export function toPlatform(contract: Contract, customer?: ContractSigner): Contract {
  if (customer) contract.signerList[1] = customer
  for (const [party, signer] of contract.signerList.entries()) {
    signer.signUrl = `/sandbox/signing/${contract.id}?party=${party}`
  }
  contract.contractState = 2
  contract.rmTransactionId = `RM${contract.id}`
  log(contract, '发起签署')
  return contract
}

/** Sends the receipt of a note to the platform, in the name of the customer unless it is known who signs. */
export function beginSigning(
  world: World,
  note: Note,
  { createTime = now(), customer }: { createTime?: string; customer?: ContractSigner } = {},
): Contract {
  const { createUser } = note
  const about = {
    title: `签收单${note.id}`,
    sourceType: 4,
    sourceRefId: note.id,
    createUser,
  } as const
  const contract =
    receiptContract(world, note) ??
    newContract(world, [note.comId, note.cusComId], { ...about, createTime })
  note.contractState = 2
  return toPlatform(contract, customer)
}

/** Some companies have the platform sign for them as soon as the other party has. */
export const signsSilently = ({ contractRegUsers }: World, { comId }: Contract): boolean =>
  contractRegUsers.get(comId)?.silentSignAuth === '20'

/** A party has signed at the platform, which tells the server when it was the last one. `staff` receives the goods. */
export function sign(
  world: World,
  contract: Contract,
  staff: Person,
  { party = 1, signContent }: { party?: 0 | 1; signContent?: string } = {},
) {
  contract.signed[party] = true
  log(contract, `${party ? '乙方' : '甲方'}已签署`)
  if (signsSilently(world, contract)) contract.signed[0] = contract.signed[1]
  if (contract.signed.includes(false)) return
  contract.rmNotifyTime = now()
  // A rental holds once the laundry has looked at the papers of the hotel.
  contract.contractState = [6, 7].includes(contract.sourceType) ? 4 : 3
  const purchase = contract.sourceType === 1 && world.supplyOrders.get(contract.sourceRefId)
  if (purchase) Object.assign(purchase, { orderState: 3, signTime: now() })
  const received = contract.sourceType === 5 && world.supplyOrders.get(contract.sourceRefId)
  if (received) received.orderState = 4
  const note = contract.sourceType === 4 && world.notes.get(contract.sourceRefId)
  if (!note) return
  note.contractState = 3
  signFor(world, staff, note, { signContent })
}

/** The order of a rental goes on once its contract holds. */
export function beginRental(world: World, contract: Contract, signTime = now()) {
  const rental = contract.sourceType === 7 && world.supplyOrders.get(contract.sourceRefId)
  if (rental) Object.assign(rental, { orderState: 3, signTime })
}

/** The laundry is content with the papers of the hotel. */
export function approve(world: World, contract: Contract) {
  contract.contractState = 3
  beginRental(world, contract)
  log(contract, '审核通过')
}

/** Taken back before anybody has signed. */
export function revoke(world: World, contract: ContractInfo) {
  contract.state = 3
  const note = world.notes.get(contract.sourceRefId)
  if (!note) return
  note.contractState = 0
  if (note.orderState === 3) note.orderState = note.staffId ? 1 : 0
}
