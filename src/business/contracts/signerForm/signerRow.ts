/*
 * Draws one saved signer as a button, with the company's name and licence number or the person's
 * name and ID number, and leaves the choice to the caller's `take`.
 */
import type { SavedSigner } from '#business/contracts'
import { html, icon, type TemplateResult } from '#kit'

/** A signer to be chosen with a tap. */
export function signerRow(signer: SavedSigner, take: () => unknown): TemplateResult {
  // `Number` lets the type be 1 or '1'.
  const isCompany = Number(signer.signType) === 1
  const { credentialComName, businessLicenseNo, signUser, signUserIdno } = signer
  const { signPersonName, signUserMobile, cusRegMobile } = signer
  return html`<button type="button" class="list-item" @click=${take}>
    ${isCompany ? icon('building') : icon('user')}
    <span class="grow">
      ${isCompany ? credentialComName : signUser}
      <p>${isCompany ? businessLicenseNo : signUserIdno}</p>
      <p>${signPersonName} ${signUserMobile || cusRegMobile}</p>
    </span>
  </button>`
}
