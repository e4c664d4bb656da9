// Red invoices. Each tab asks for one state; the older list has all of them, with all that is known.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { type Field, listRow, text } from '#blocks/recordScreen'
import { type FpRedOrderInfo, FpStatus, redInvoiceNames } from '#business/invoices'
import { html } from '#kit'
import { openWindow, t } from '#runtime'

/**
 * Builds two lists from one function. Without isWhole there are three tabs, a few fields and a
 * short query; with it there are no tabs, and both row and query take all redInvoiceNames. Fields
 * and query share their labels through labelOf.
 */
const label = (name: string) => t(`fpRedOrderInfo.${name}`)

const shown = ['yfphm', 'hzfpxxqrdid', 'yfplxdm', 'fplxdm', 'fpzldm'] as const
const asked = ['yfplxdm', 'yzzfpdm', 'yzzfphm']

/** The label of the number tells forms what else could stand there. */
const labelOf = (name: string) => label(name === 'yfphm' ? 'lblReversed' : name)

/**
 * The empty default allows a call without arguments, which gives the list with tabs.
 */
export function redInvoiceList({ isWhole }: { isWhole?: boolean } = {}): void {
  const names = isWhole ? redInvoiceNames : shown
  const fields = names.map((name) => text<FpRedOrderInfo>(name, labelOf(name)))
  const reversed: Field<FpRedOrderInfo> = {
    ...text('yfphm', ''),
    // The words stand in the value because the label is empty. This field comes before the others,
    // among which yfphm occurs once more under its label.
    read: ({ yfphm }) => `${label('lblReversed')} ${yfphm ?? ''}`,
  }
  // From tabOpen come both the text, taken from the blue invoices, and the name "Open". That tab
  // asks for Applied here, not for Open.
  const tab = (key: string, fpStatus: number) => ({
    text: t(`fpOrderInfo.${key}`),
    params: { fpStatus },
    name: key.replace('tab', ''),
  })
  new ListScreen<FpRedOrderInfo>({
    url: '/invoice/fpRedOrderInfo/ajax/loadFpRedOrderInfoList',
    tabs: isWhole
      ? undefined
      : [
          tab('tabOpen', FpStatus.Applied),
          tab('tabIssued', FpStatus.Issued),
          tab('tabFailed', FpStatus.Failed),
        ],
    query: html`${(isWhole ? redInvoiceNames : asked).map((name) =>
      textRow({ name, label: labelOf(name) }),
    )}`,
    queryTitle: label(isWhole ? 'dlgQueryAll' : 'dlgQuery'),
    row: listRow([reversed, ...fields], 'yfphm'),
    actions: ({ id }) => [
      {
        text: t('common.btnEdit'),
        tap: () => openWindow(`/html/invoice/fpRedOrderInfo/editFpRedOrderInfo.html?id=${id}`),
      },
    ],
    deletion: {
      about: ({ yfphm }) => `${label('lblReversed')} ${yfphm ?? ''}`,
      url: '/invoice/fpRedOrderInfo/ajax/updateState',
      // A list here as well, with the one id in it.
      data: ({ id }) => ({ id: [id] }),
    },
  })
}
