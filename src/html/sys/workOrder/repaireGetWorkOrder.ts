// Has the server complete collections of which too few chips were recorded.
import { count, date, part, RecordForm } from '#blocks/recordScreen'
import { html } from '#kit'
import { initWindowReady, reloadPage, t } from '#runtime'
import './repaireGetWorkOrder.css'

/**
 * What the form holds: all four are strings, the two company ids included.
 */
interface Repair {
  startDate: string
  endDate: string
  comId: string
  cusComId: string
}

const text = (key: string) => t(`repairWorkOrder.${key}`)

/**
 * A function, so that its texts are looked up when the form draws it and not while the module
 * loads. Each number in the list picks one text, from `txtStep1` to `txtStep9`; a further step
 * needs both a number here and a text.
 */
const explanation = () =>
  html`<section class="muted explanation">
    <p>${text('txtPurpose')}</p>
    <p>${text('txtFields')}</p>
    <p>${text('txtSteps')}</p>
    <ol>
      ${[1, 2, 3, 4, 5, 6, 7, 8, 9].map((step) => html`<li>${text(`txtStep${step}`)}</li>`)}
    </ol>
  </section>`

initWindowReady({
  forAdministrators: true,
  plusReady() {
    // The explanation is passed as a part among the fields, after the last of them, and
    // contributes no value to `Repair`.
    new RecordForm<Repair>({
      fields: [
        date('startDate', text('lblStartDate')),
        date('endDate', text('lblEndDate')),
        count('comId', text('lblCompany'), { hint: text('phCompany') }),
        count('cusComId', text('lblCustomer')),
        part({ view: explanation }),
      ],
      save: '/sys/tmp/repair/repairErrorWorkOrder',
      saveText: t('common.btnOK'),
      savedText: text('msgRepaired'),
      // What is recorded already isn't recorded again.
      stores: 'change',
      // Emptied for the next company.
      goOn: reloadPage,
    })
  },
})
