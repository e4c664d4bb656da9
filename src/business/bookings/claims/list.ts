import type { Deletion } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { OtaCustomerRef } from '#business/bookings'
import { html, type TemplateResult } from '#kit'
import { isCode, t } from '#runtime'

const text = (key: string) => t(`otaClaim.${key}`)

export const claimList = '/ota/otaCustomerRef/ajax/loadOtaCustomerRefList'

export const claimDeletion: Deletion<OtaCustomerRef> = {
  url: '/ota/otaCustomerRef/ajax/updateState',
  data: ({ id }) => ({ id: [id] }),
}

/** The platform also sees whose claim it is, and since when it is approved. */
export function claimRow(claim: OtaCustomerRef, isForPlatform = false): TemplateResult {
  const isApproved = isCode(claim.checkState, 1)
  return html`<div>
      <h2>${claim.cusComName}</h2>
      ${factLines([
        [text('company'), isForPlatform && claim.comName],
        [text('otaEid'), claim.otaEid],
        [text('hotelName'), claim.hotelName],
        [text('checkTime'), isForPlatform && isApproved && claim.checkTime],
      ])}
    </div>
    <div class="side">
      <i class="tag ${isApproved ? 'tag-good' : 'tag-wait'}"
        >${text(isApproved ? 'checkState1' : 'checkState0')}</i
      >
    </div>`
}
