// Who has agreed with whom, for how long, and whether it is signed.

import { photos } from '#blocks/photos'
import { phoneLink } from '#blocks/record'
import { type Field, pictures, text } from '#blocks/recordScreen'
import { stateName } from '#business/contracts'
import type { FullContract } from '#business/contracts/goods'
import { isZero, t } from '#runtime'

const label = (key: string) => t(`showContractInfo.${key}`)

/**
 * A signType of zero stands for somebody who signs in their own name, so signUser is read for
 * them; every other signer counts as a company and is called by cusComName.
 */
const isPerson = ({ signType }: { signType: unknown }) => isZero(signType)

/** A party is called as it signs. */
const party = (index: 0 | 1 | 2, fallback?: 'comName' | 'cusComName'): Field<FullContract> => ({
  label: label(`lblSign${index + 1}Name`),
  // The signer's own name wins. Where there is no such signer, or it has no name yet, the
  // contract's field named by fallback is shown; party(2) has none and then stays without a value.
  read: (_, contract) => {
    const signer = contract.signerList?.[index]
    const name = signer && (isPerson(signer) ? signer.signUser : signer.cusComName)
    return name || (fallback && contract[fallback])
  },
})

type Customer = FullContract['signerList'][number]

/** What is known of whoever signs for the customer. */
const ofSigner = (key: string, read: (signer: Customer) => unknown): Field<FullContract> => ({
  label: label(key),
  // The customer is the second entry of signerList. A missing list or entry ends here, so the read
  // callbacks can rely on having a signer.
  read: (_, { signerList }) => signerList?.[1] && read(signerList[1]),
})

/**
 * Pictures that are missing are dropped before the join, so that of undefined and b.jpg only b.jpg
 * reaches photos, with no stray comma.
 */
const cards = (key: string, read: (signer: Customer) => unknown[]): Field<FullContract> => ({
  ...ofSigner(key, (signer) => photos(read(signer).filter(Boolean).join(','))),
  look: 'wide',
})

/**
 * The labels are looked up on each call, not when the module loads. contractView puts the fields
 * of a screen after these.
 */
export const contractFields = (): Field<FullContract>[] => [
  text('cusComName', label('lblCusComName')),
  text('title', label('lblTitle')),
  party(0, 'comName'),
  party(1, 'cusComName'),
  ofSigner('lblSign2UserName', (signer) =>
    isPerson(signer) ? signer.signUser : signer.signPersonName,
  ),
  ofSigner('lblSign2UserMobile', (signer) =>
    phoneLink(
      isPerson(signer) ? signer.signUserMobile : signer.cusRegMobile || signer.signUserMobile,
    ),
  ),
  cards('lblLegalCard', (signer) =>
    isPerson(signer) ? [] : [signer.legalCertPic1, signer.legalCertPic2],
  ),
  cards('lblSignerCard', ({ signerCertPic1, signerCertPic2 }) => [signerCertPic1, signerCertPic2]),
  party(2),
  text('startDate', label('lblStartDate')),
  text('endDate', label('lblEndDate')),
  text('createTime', label('lblCreateTime')),
  { label: label('lblContractState'), read: (_, contract) => stateName(contract, label) },
  text('rmNotifyTime', label('lblSignTime')),
  pictures('images', label('lblImage')),
]
