// Opens the pickers one by one and shows what each hands over.
import { html, render } from '#kit'
import {
  byId,
  getCompany,
  getCustomer,
  getDept,
  getProduct,
  getStaff,
  getWashingCompany,
  initWindowReady,
  t,
} from '#runtime'

const one = { autoClose: true }
const several = { isMultiple: true, autoClose: true }
/**
 * Puts one property of all records into a line, separated by commas: the names "A" and "B" become
 * "A,B".
 */
const join = (records: Record<string, string>[], name: string) =>
  records.map((record) => record[name]).join()

initWindowReady({
  plusReady() {
    // Texts by the place of their field in the list below; a place is undefined until something is
    // chosen for it.
    const chosen: string[] = []
    // Pairs a label with a function that opens the picker and passes the chosen text to show. The
    // pickers answer with a list of records, except getDept, which answers with a single one.
    const fields: [label: string, open: (show: (text: string) => void) => unknown][] = [
      [t('testPlugin.company'), (show) => getCompany(one, ([first]) => show(first.comName))],
      [
        t('testPlugin.washingCompany'),
        (show) => getWashingCompany(one, ([first]) => show(first.comName)),
      ],
      [t('testPlugin.staff'), (show) => getStaff(several, (staff) => show(join(staff, 'cname')))],
      [
        t('testPlugin.customer'),
        (show) => getCustomer(several, (customers) => show(join(customers, 'comName'))),
      ],
      [
        t('testPlugin.product'),
        (show) => getProduct(several, (products) => show(join(products, 'productName'))),
      ],
      [t('testPlugin.dept'), (show) => getDept({}, ({ text }) => show(text))],
      [t('testPlugin.cusDept'), (show) => getDept({ params: {} }, ({ text }) => show(text))],
    ]
    // Draws all rows again from chosen. It mentions show before that is declared, which works
    // because show is read only on a tap.
    const draw = () =>
      render(
        fields.map(
          ([label, open], place) =>
            html`<button type="button" class="row" @click=${() => open((text) => show(place, text))}>
              <span>${label}</span><output>${chosen[place]}</output>
            </button>`,
        ),
        byId('fields'),
      )
    // Stores the text under its field's place and redraws, since changing chosen alone doesn't
    // alter the page.
    const show = (place: number, text: string) => {
      chosen[place] = text
      draw()
    }
    draw()
  },
})
