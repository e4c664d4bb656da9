// /company/contractInfo/…, /company/contractCredentialSigner/…: who signs a contract, and where.
import type { ContractSigner, SavedSigner } from '#business/contracts'
import type { Contract } from '../world/notes'
import { beginSigning, newContract, signsSilently, toPlatform } from '../world/signing'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'
import { mergedAway, missingNote, noteFor, ownNote } from './contractOrders'
import { isSigning, orderOf, ownContract, tellContract } from './contracts'
import type { Params } from './params'

/**
 * The fields that are copied as they come, under the same name. `signType` and `cusComName` are
 * missing because `signerIn` treats them by itself.
 */
const papers = [
  'businessLicenseNo',
  'legalPerson',
  'legalIdNo',
  'legalMobile',
  'signPersonName',
  'cusRegMobile',
  'signUser',
  'signUserIdno',
  'signUserMobile',
  'userAccount',
  'address',
  'legalCertPic1',
  'legalCertPic2',
  'signerCertPic1',
  'signerCertPic2',
]

function signerIn(params: Params): ContractSigner | undefined {
  const signType = params.number('signType') as 0 | 1
  // Type 1 signs as a company and needs its name, type 0 signs as a person and needs theirs. Both
  // need a mobile number. Undefined tells the caller to refuse.
  if (!params.has(signType ? 'cusComName' : 'signUser') || !params.has('signUserMobile')) return
  const given = Object.fromEntries(papers.map((name) => [name, params.text(name)]))
  // `Object.fromEntries` loses the single names for the type checker, so `signUser` is spelled out
  // to satisfy the type. The spread after it puts the sent value in its place.
  return { signUser: '', ...given, signType, cusComName: params.text('cusComName') }
}

/**
 * The name by which people find a saved signer: the company's for type 1, the person's for type 0.
 */
const nameOf = ({ signType, credentialComName, signUser }: SavedSigner) =>
  signType ? credentialComName : signUser

/** Whoever enters a signer can choose them from then on. */
function keep({ world, staff }: Request, { cusComName, signUrl, ...signer }: ContractSigner) {
  // The signing address belongs to one contract and is not saved. The company's name is stored
  // under `credentialComName`, which `nameOf` reads.
  const saved = { ...signer, comId: staff.comId, credentialComName: cusComName }
  // A signer counts as known if the user's company has one of the same name. The id of 0 just
  // completes the type; `nameOf` doesn't look at it.
  const known = world.signers.find(
    (each) => each.comId === staff.comId && nameOf(each) === nameOf({ id: 0, ...saved }),
  )
  // The stored record is changed in place and keeps its id, since `saved` has none. So entering
  // the same name twice updates the signer and doesn't add a second one.
  if (known) Object.assign(known, saved)
  else world.signers.add(saved)
}

/** `find` gives the contract as it is sent to the platform with its signer, or why it can't be. */
const register = (find: (request: Request, signer: ContractSigner) => Contract | string) =>
  save((request): Answer => {
    const { params, site, world } = request
    const signer = signerIn(params)
    if (!signer) return refuse('请填写签署人信息！')
    // Comes before `keep`, so that a signer isn't saved when the contract is refused. A string is
    // the reason for the refusal, anything else is the contract.
    const contract = find(request, signer)
    if (typeof contract === 'string') return refuse(contract)
    keep(request, signer)
    const { signerList, title } = tellContract(request, contract)
    // A company that signs silently needs no message. Otherwise the issuing company is sent the
    // address of the first signer in the list, which is its own.
    if (!signsSilently(world, contract)) {
      const { tel } = world.companies.get(contract.comId)!
      site.sendSms(tel, `请签署《${title}》：${signerList[0]!.signUrl}`)
    }
    return ok(signerList)
  })

/**
 * For contracts that exist already. States 0 and 1 can still go to the platform, with the new
 * signer; anything higher gives the reason why not.
 */
function known(request: Request, signer: ContractSigner): Contract | string {
  const contract = ownContract(request, request.params.text('contractId'))
  if (!contract) return '合同不存在！'
  return contract.contractState > 1 ? isSigning : toPlatform(contract, signer)
}

/** A hotel rents linen. Its contract names who signs there, and waits for the hotel to go on. */
const drawUp = (sourceType: 6 | 7) =>
  save((request): Answer => {
    const { params, staff, world } = request
    const signer = signerIn(params)
    const sourceRefId = params.number('sourceRefId')
    // For type 7 `sourceRefId` names the order, for type 6 the contract that is renewed. `orderOf`
    // hides that difference.
    const order = orderOf(world, { sourceType, sourceRefId })
    // The supplier draws up the contract, so its company must be `comId`. An order that isn't
    // found fails here, too.
    if (order?.comId !== staff.comId) return refuse('订单不存在！')
    if (!signer || !params.has('startDate') || !params.has('endDate')) {
      return refuse('请填写签署人信息！')
    }
    // Saving the form again takes up the contract that exists for the same source, so that one
    // order doesn't get two.
    const known = world.contracts.find(
      (each) =>
        each.state === 1 && each.sourceType === sourceType && each.sourceRefId === sourceRefId,
    )
    if (known && known.contractState > 1) return refuse(isSigning)
    const createUser = staff.staffId
    const about = { title: `布草租洗合同${order.id}`, sourceType, sourceRefId, createUser }
    const contract = known ?? newContract(world, [order.comId, order.cusComId], about)
    // Sets these for a new contract and for one taken up again, so changed dates replace the
    // earlier ones.
    Object.assign(contract, {
      contractState: 1,
      startDate: params.text('startDate'),
      endDate: params.text('endDate'),
    })
    // Place 1 is the customer's, place 0 the issuer's. Nothing goes to the platform yet: that
    // happens in saveRentElecContractInfo2, once the hotel has signed.
    contract.signerList[1] = signer
    // For a renewal the source is the old contract, which is marked as renewed here. For type 7
    // this gives false and no contract is touched, although the number might also be some
    // contract's id.
    const old = sourceType === 6 && world.contracts.get(sourceRefId)
    if (old) old.expiredFlag = 2
    keep(request, signer)
    return ok()
  })

export const contractSigners: Calls = {
  '/company/contractInfo/ajax/saveRentElecContractInfo1': drawUp(7),
  '/company/contractInfo/ajax/saveRentElecContractInfoRenew1': drawUp(6),

  /** The buyer of linen signs for its order. */
  '/company/contractInfo/ajax/saveElecContractInfo': register((request, signer) => {
    const { params, staff, world } = request
    const order = world.supplyOrders.get(params.text('sourceRefId'))
    // Either side of the order may start this, the seller as well as the buyer.
    if (!order || ![order.comId, order.cusComId].includes(staff.comId)) return '订单不存在！'
    const about = { sourceType: 1, sourceRefId: order.id, createUser: staff.staffId } as const
    // Takes up a live contract for the same order, and makes a new one only if there is none.
    const known = world.contracts.find(
      ({ state, ...each }) => state === 1 && each.sourceType === 1 && each.sourceRefId === order.id,
    )
    if (known && known.contractState > 1) return isSigning
    const title = `布草采购合同${order.id}`
    return toPlatform(
      known ?? newContract(world, [order.comId, order.cusComId], { ...about, title }),
      signer,
    )
  }),

  /** Goods are signed for: those of a delivery note, or of a purchase whose contract is there already. */
  '/company/contractInfo/ajax/saveSendElecContractInfo1': register((request, signer) => {
    const { params, world } = request
    // Anything but a delivery note has its contract already and goes the way of `known`, which
    // reads `contractId` and not `sourceRefId`.
    if (params.number('sourceType') !== 4) return known(request, signer)
    const id = params.text('sourceRefId')
    const note = noteFor(request, id) ?? ownNote(request, id)
    if (!note) return missingNote
    // The goods of a merged note stand on another one, so this one can't be signed for by itself
    // any more.
    if (note.mergeToOrderId) return mergedAway(note)
    // A note carries a `contractState` of its own, tested here by the same rule as for contracts.
    // `beginSigning` then gives the contract that `register` goes on with.
    return note.contractState > 1 ? isSigning : beginSigning(world, note, { customer: signer })
  }),
  '/company/contractInfo/ajax/saveSendElecContractInfo2': register(known),

  /** The hotel has signed by hand; what is binding follows at the platform. */
  '/company/contractInfo/ajax/saveRentElecContractInfo2': register((request, signer) => {
    const { params } = request
    // The drawn signature must come inside the request as a PNG in a data URL; the address of an
    // uploaded picture is not accepted.
    const isSigned = params.text('userSignPng').startsWith('data:image/png;base64,')
    if (!isSigned || !params.has('signerCertPic1') || !params.has('signerCertPic2')) {
      return '请上传签署人身份证并签字！'
    }
    return known(request, signer)
  }),

  '/company/contractInfo/getSignUrl': (request) => {
    const { params } = request
    const contract = ownContract(request, params.text('contractId'))
    // `sort` is the place in the list of signers, 0 for the issuer and 1 for the customer. A place
    // that doesn't exist, or has no address, ends in the refusal.
    const signer = contract && tellContract(request, contract).signerList[params.number('sort')]
    return signer?.signUrl ? ok(signer.signUrl) : refuse('没有签署地址')
  },

  '/company/contractCredentialSigner/loadContractCredentialSignerList': (request) => {
    const { params, staff, world } = request
    const signType = params.number('signType')
    // The field to search by follows the type, in the same way as `nameOf`, which supplies the
    // text that it is compared with.
    const word = params.text(signType ? 'credentialComName' : 'signUser')
    const signers = world.signers.where(
      (each) =>
        each.comId === staff.comId && each.signType === signType && nameOf(each).includes(word),
    )
    return ok(page(signers, params))
  },

  '/company/contractCredentialSigner/updateState': save(({ params, staff, world }) => {
    const signer = world.signers.get(params.list('id')[0])
    // State 3 means deleting, and it is the one change that this call accepts.
    if (signer?.comId !== staff.comId || params.number('state') !== 3) {
      return refuse('签署人不存在！')
    }
    // Unlike a contract, which keeps its record with state 3, the signer is taken out of the
    // table.
    world.signers.remove(signer.id)
    return ok()
  }),

  /** What the signed-in person and their company can sign with. */
  '/company/staffInfo/ajax/loadCredentialInfo': ({ staff, world }) => {
    const { nickname: credentialName, loginName } = staff
    const comInfo = world.companies.get(staff.comId)
    return ok({ credentialName, idNo: '330106190001010025', loginName }, { extra: { comInfo } })
  },
}
