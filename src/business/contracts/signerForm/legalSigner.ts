// Whoever represents a company often signs for it, too. The user says so by a tick, which holds as long as it is one name.
import { type Field, toggle, type Values } from '#blocks/recordScreen'
import { isCode, t } from '#runtime'
import type { SignerEntry, SignerEntryForm } from './entry'

export const isSame = ({ signerIsLegal, signPersonName, legalPerson }: Values<SignerEntry>) =>
  isCode(signerIsLegal, 1) && signPersonName === legalPerson

/** Photos that the signer has already stay. */
export function copyLegal(form: SignerEntryForm): void {
  const { legalPerson, legalCertPic1, legalCertPic2, ...values } = form.values
  form.set({
    signPersonName: legalPerson,
    signerCertPic1: values.signerCertPic1 || legalCertPic1,
    signerCertPic2: values.signerCertPic2 || legalCertPic2,
  })
}

/** The representative's card isn't the signer's any more. Photos of the signer's own stay. */
function returnCard(form: SignerEntryForm): void {
  const { legalCertPic1, legalCertPic2, signerCertPic1, signerCertPic2 } = form.values
  form.set({
    signerIsLegal: '0',
    signerCertPic1: signerCertPic1 === legalCertPic1 ? '' : signerCertPic1,
    signerCertPic2: signerCertPic2 === legalCertPic2 ? '' : signerCertPic2,
  })
}

/** Somebody was named as the signer: by hand, or by their card. */
export function signerNamed(form: SignerEntryForm): void {
  if (form.values.signPersonName !== form.values.legalPerson) returnCard(form)
}

export function sameSigner(): Field<SignerEntry> {
  const tick = toggle<SignerEntry>('signerIsLegal', t('addRentElecContractInfo.lblSignerIsLegal'), {
    changed(value, form) {
      if (!isCode(value, 1)) return returnCard(form)
      form.set({ cusRegMobile: form.values.legalMobile })
      copyLegal(form)
    },
  })
  return {
    ...tick,
    input({ values, ...control }) {
      const signerIsLegal = isSame(values) ? '1' : '0'
      return tick.input!({ ...control, values: { ...values, signerIsLegal } })
    },
  }
}
