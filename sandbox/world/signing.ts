// Receipts that customers sign electronically: contracts at the platform for signing.
import type { ContractInfo, ContractSigner } from '#business/contracts'
import { signFor } from './arrival'
import { now } from './calendar'
import type { Note } from './notes'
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
): ContractInfo | undefined =>
  contracts.find((each) => each.sourceType === 4 && each.sourceRefId === id && each.state === 1)

export function newContract(
  world: World,
  [comId, cusComId]: [number, number],
  given: Partial<ContractInfo> & { customer?: Partial<ContractSigner> },
): ContractInfo {
  const { customer, ...more } = given
  const [comName, cusComName] = [comId, cusComId].map((id) => world.companies.get(id)!.comName)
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
    createTime: now(),
    state: 1,
    ...more,
  })
}

/** Sends the receipt of a note to the platform, where the customer can sign it from now on. */
export function beginSigning(world: World, note: Note, createTime = now()): ContractInfo {
  const contract = newContract(world, [note.comId, note.cusComId], {
    title: `签收单${note.id}`,
    contractState: 2,
    sourceType: 4,
    sourceRefId: note.id,
    createTime,
  })
  contract.signerList[1]!.signUrl = `/sandbox/signing/${contract.id}`
  note.contractState = 2
  return contract
}

/** The customer has signed at the platform, which tells the server. */
export function sign(world: World, contract: ContractInfo, staff: Person, signContent?: string) {
  contract.contractState = 3
  const note = world.notes.get(contract.sourceRefId)!
  note.contractState = 3
  signFor(world, staff, note, { signContent })
}

/** Taken back before anybody has signed. */
export function revoke(world: World, contract: ContractInfo) {
  contract.state = 3
  const note = world.notes.get(contract.sourceRefId)
  if (!note) return
  note.contractState = 0
  if (note.orderState === 3) note.orderState = note.staffId ? 1 : 0
}
