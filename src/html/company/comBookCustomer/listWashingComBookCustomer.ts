// The prospects that the platform has given to a washing company: who looks after them, and how the talks go.
import { choiceRow } from '#blocks/form'
import { listRow } from '#blocks/recordScreen'
import {
  assign,
  type ComBookCustomer,
  lacksStaff,
  prospectFields,
  prospectList,
} from '#business/companies/prospects'
import { html, nothing, type TemplateResult } from '#kit'
import { initWindowReady, isCode, save, t } from '#runtime'

const text = (key: string) => t(`comBookCustomer.${key}`)

/**
 * The order of these numbers matters, since the buttons compare with `<`: a prospect at 1 offers
 * talks and giving up, one at 2 only giving up, and one at 3 or 4 neither.
 */
const [TALKS, SIGNED, GIVEN_UP] = [2, 3, 4]

initWindowReady({ plusReady })

function plusReady() {
  // `buttons` and `decide` stand inside this function because they need `list.refresh`. `list` is
  // only read after a tap or an answer, when it has long been assigned.
  const list = prospectList({
    url: '/company/comBookCustomer/loadWashingComBookCustomerList',
    query: choiceRow({
      name: 'bookState',
      label: text('lblBookState'),
      choices: 'book_cus_book_state',
      all: t('common.txtAll'),
    }),
    row: (prospect) => html`<div>
      ${about(prospect)}
      <div class="choices-below">${buttons(prospect)}</div>
    </div>`,
  })

  // Each button has its own condition, so several can stand side by side. A prospect without a
  // `bookState` counts as 0 and gets both buttons that change the state.
  function buttons(prospect: ComBookCustomer) {
    const { bookState = 0 } = prospect
    return html`${
      lacksStaff(prospect)
        ? button('btnAssignStaff', (it) => assign('staff', prospect, it, list.refresh))
        : nothing
    }${
      bookState < TALKS
        ? button('btnChat', (it) => decide(prospect, TALKS, 'msgConfirmChat', it))
        : nothing
    }${
      bookState < SIGNED
        ? button('btnCancel', (it) => decide(prospect, GIVEN_UP, 'msgConfirmCancel', it))
        : nothing
    }`
  }

  // The id goes out in an array although it is just one. After a successful save the list is
  // refreshed here; after a refusal `save` is handed the same refresh, so that outdated buttons
  // don't stay.
  async function decide(
    prospect: ComBookCustomer,
    state: number,
    question: string,
    button: HTMLElement,
  ) {
    const saved = await save({
      url: '/company/comBookCustomer/updateBookCustomerState',
      type: 'get',
      button,
      question: text(question),
      about: prospect.cusComName,
      data: { state, id: [prospect.id] },
      // Somebody else may have been faster.
      afterRefusal: list.refresh,
    })
    if (saved) list.refresh()
  }
}

const button = (key: string, tap: (button: HTMLElement) => unknown): TemplateResult =>
  html`<button
    type="button"
    class="btn btn-small"
    @click=${({ currentTarget }: Event) => tap(currentTarget as HTMLElement)}
  >${text(key)}</button>`

/**
 * The name of the staff member is only among the facts when `refState` is 1; otherwise the spread
 * adds nothing to the row.
 */
const about = (prospect: ComBookCustomer): TemplateResult =>
  listRow(
    prospectFields(),
    'cusComName',
    'legalName',
    'tel',
    'address',
    'refStateName',
    ...(isCode(prospect.refState, 1) ? (['refStaffName'] as const) : []),
    'createTime',
    'expiredTime',
    'bookStateName',
  )(prospect)
