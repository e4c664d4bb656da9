// Linen that the platform has no template for is rented under a name of its own.
import { FormSheet } from '#blocks/form'
import { alert, html } from '#kit'
import { checkForm, t } from '#runtime'

/**
 * Asks for a name and a price in a sheet and hands both to the caller's `add`. Nothing is stored
 * here: the caller decides what becomes of the product, and `add` isn't called unless the form
 * passes its check.
 */
const text = (key: string) => t(`addRentOrder.${key}`)

export function askNewProduct(
  add: (product: { productName: string; price: string }) => void,
): void {
  // The type is written out because `tap` uses `sheet` inside its own initializer, where
  // TypeScript may fail to infer it.
  const sheet: FormSheet = new FormSheet({
    title: text('dlgNewProduct'),
    fields: html`<div class="row">
        <label for="productName">${text('lblProductName')}</label>
        <input
          id="productName"
          name="productName"
          placeholder=${t('record.phEnter', { label: text('lblProductName') })}
          maxlength="50"
          autocomplete="off"
          require
        />
      </div>
      <div class="row">
        <label for="newPrice">${t('common.thPrice')}</label>
        <input
          id="newPrice"
          name="newPrice"
          placeholder=${t('record.phEnter', { label: t('common.thPrice') })}
          inputmode="decimal"
          validateType="amount"
          maxlength="9"
          autocomplete="off"
          require
        />
      </div>`,
    buttons: [
      {
        text: t('common.btnOK'),
        async tap() {
          const { state, msg } = checkForm(sheet.form)
          // A failed check shows its message and returns before `close`, so the sheet stays open
          // with what was typed.
          if (!state) return void (await alert(msg))
          // The values are read before the sheet closes, so they don't depend on what closing does
          // to the form.
          const { productName = '', newPrice = '' } = sheet.values
          sheet.close()
          // The price is passed on as trimmed text, not as a number: ' 12.50 ' arrives as '12.50'.
          add({ productName: productName.trim(), price: newPrice.trim() })
        },
      },
    ],
  })
  sheet.open()
}
