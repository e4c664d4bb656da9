// Province and city of the bank.

import { put } from '#blocks/form'
import { type Choice, choice, type Field, hiddenInput, type Values } from '#blocks/recordScreen'
import { citiesOf, type Region, type RegionTable, regionTable } from '#blocks/region'
import type { PayShareUser } from '#business/distributors'
import { html } from '#kit'
import { networkError, t } from '#runtime'

const BLANK = '...'

/** The provider pays to banks of the mainland; the codes of other regions begin with 7 and 8. */
const isServed = ({ value }: Region) => value < '7'

export function bankPlaceFields(): Field<PayShareUser>[] {
  // Filled by the loader of provinces and read by citiesIn, so the provinces have to be loaded
  // before the city field is drawn.
  let table: RegionTable
  const provinces = async (): Promise<Choice[] | string> => {
    // A failed load becomes undefined here and then a message in place of choices; the table stays
    // as it was.
    const loaded = await regionTable().catch(() => undefined)
    if (!loaded) return networkError()
    table = loaded
    return table.provinces.filter(isServed)
  }
  const citiesIn = ({ provId }: Values<PayShareUser>) => {
    // Searches all provinces, not just those offered, so a saved code that begins with 7 or 8
    // still finds its cities. With no province chosen the list is empty and only the blank option
    // remains.
    const province = table.provinces.find(({ value }) => value === provId)
    return province ? citiesOf(table, province) : []
  }
  const cityLabel = t('addPayShareUser.lblAreaId')
  return [
    choice('provId', t('addPayShareUser.lblProvId'), provinces, {
      required: true,
      hint: BLANK,
      // The old city belongs to the old province and would otherwise be sent along with the new
      // one.
      changed: (_, form) => form.set({ areaId: '' }),
    }),
    {
      name: 'areaId',
      others: ['provId'],
      label: cityLabel,
      required: true,
      // Drawn by hand because its options depend on another value, provId. The select has no name
      // of its own: it puts its value into the hidden input, which carries areaId.
      input: (control) => {
        const { areaId = '' } = control.values
        return html`<span>
          ${hiddenInput('areaId', control)}
          <select
            aria-label=${cityLabel}
            @change=${({ target }: Event) => put('areaId', (target as HTMLSelectElement).value)}
          >
            ${[{ value: '', text: BLANK }, ...citiesIn(control.values)].map(
              ({ value, text }) =>
                html`<option value=${value} .selected=${value === areaId}>${text}</option>`,
            )}
          </select>
        </span>`
      },
    },
  ]
}
