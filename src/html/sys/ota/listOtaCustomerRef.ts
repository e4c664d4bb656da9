// The hotels that washing companies have claimed, to be approved.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { OtaCustomerRef } from '#business/bookings'
import { approveClaim, claimDeletion, claimList, claimRow } from '#business/bookings/claims'
import { html } from '#kit'
import { initWindowReady, isZero, openWindow, t, UrlParam } from '#runtime'

/**
 * Lists the hotel claims and lets the user approve, edit or delete them. The page's address can
 * preset the query, and the company id is translated between the empty field that the user sees
 * and the -1 that the server gets.
 */
const text = (key: string) => t(`otaClaim.${key}`)
const row = (name: string) => textRow({ name, label: text(name) })

initWindowReady({
  plusReady() {
    // comId is taken out so that a -1 in the address can be shown as an empty field; the other
    // parameters preset the query as they are.
    const { comId = '', ...address } = UrlParam.texts()
    const all = '-1'
    // Refers to list before it is declared, which works because it runs only on a tap.
    const approve = async (claim: OtaCustomerRef, button: HTMLElement) => {
      const isApproved = await approveClaim(claim.id, { button, afterRefusal: list.refresh })
      if (isApproved) list.refresh()
    }
    const list: ListScreen<OtaCustomerRef> = new ListScreen<OtaCustomerRef>({
      url: claimList,
      queryTitle: text('dlgQuery'),
      query: html`${row('comId')} ${row('cusComId')} ${row('otaEid')}`,
      presets: { ...address, comId: comId === all ? '' : comId },
      // An empty company field goes out as -1, while a typed 12 stays 12.
      params: (query) => ({ ...query, comId: query.comId || all }),
      row: (claim) => claimRow(claim, true),
      // Approval is offered only while checkState is zero; otherwise editing is the one action
      // listed here.
      actions: (claim) => [
        ...(isZero(claim.checkState)
          ? [{ text: text('btnApprove'), tap: (button: HTMLElement) => approve(claim, button) }]
          : []),
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/ota/otaCustomerRef/editOtaCustomerRef.html?id=${claim.id}`),
        },
      ],
      deletion: claimDeletion,
    })
  },
})
