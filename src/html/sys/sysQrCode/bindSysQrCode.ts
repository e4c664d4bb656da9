// Gives a piece of linen a printed QR code: the label is scanned, the chip is read, and both belong together.
import { FormSheet, put } from '#blocks/form'
import { ChipReader, ReadingPart } from '#blocks/reading'
import { chosen, part, RecordForm, text } from '#blocks/recordScreen'
import { scan } from '#blocks/scanner'
import type { SysQrCode } from '#business/chips/qrCodes'
import { addToTitleBar, alert, html } from '#kit'
import { initWindowReady, t } from '#runtime'
import { downloadFile } from '#runtime/files'

/**
 * Texts of this screen share one prefix: `lblChip` is looked up as `sysQrCode.lblChip`.
 */
const label = (key: string) => t(`sysQrCode.${key}`)

initWindowReady({
  plusReady() {
    // Independent of the form below: it only adds a button to the title bar.
    offerCodes()
    new RecordForm<SysQrCode>({
      fields: [
        chosen('id', label('lblQrCode'), {
          hint: t('scan.hint'),
          // A scan that ends without a code leaves the field as it was; one that fails shows its
          // message.
          open: (form) =>
            scan().then(
              (code) => code && form.set({ id: code.text }),
              ({ message }) => alert(message),
            ),
        }),
        // What is read goes into a field, where the user can correct it.
        part(
          new ReadingPart({
            make: (place) =>
              new ChipReader(place, {
                // Several chips go into the one field with commas between them: `A` and `B` become
                // `A,B`.
                onRead: (codes) => put('chipCode', codes.join()),
                // Empties the field whatever it holds, so a code corrected by hand goes too.
                onClear: () => put('chipCode', ''),
              }),
            fields: (reader) => ({ deviceName: reader.deviceId }),
          }),
        ),
        text('chipCode', label('lblChip'), { hint: label('txtChip') }),
      ],
      save: '/sys/sysQrCode/ajax/bindChipCode',
      stores: 'change',
      savedText: label('msgBound'),
      next: () => 'empty',
    })
  },
})

/**
 * The largest quantity that one request may ask for.
 */
const MOST = 1000

/** New codes come as a file to be printed. */
function offerCodes(): void {
  // `apply` is handed over before its own lines are reached. That works because it is hoisted, and
  // it reads `sheet` only when tapped.
  const sheet = new FormSheet({
    title: label('dlgApply'),
    fields: html`<div class="row">
        <label for="qty">${label('lblQty')}</label>
        <input
          id="qty"
          name="qty"
          inputmode="numeric"
          data-digits
          autocomplete="off"
          placeholder=${label('txtMost')}
        />
      </div>`,
    buttons: [{ text: t('common.btnOK'), tap: apply }],
  })
  function apply(): unknown {
    const { qty = '' } = sheet.values
    // A missing or empty quantity ends here, before anything is requested.
    if (!qty) return alert(label('msgNoQty'))
    // The limit itself is allowed: 1000 goes on to the download, 1001 is refused.
    if (Math.trunc(Number(qty)) > MOST) return alert(label('msgTooMany'))
    return downloadFile(`/sys/sysQrCode/ajax/generateSysQrCodes?qty=${encodeURIComponent(qty)}`)
  }
  addToTitleBar(html`<button type="button" @click=${sheet.open}>${label('btnApply')}</button>`)
}
