// The form in which the washing company corrects what is to be paid, with the reason.
import { FormSheet, noteField } from '#blocks/form'
import { figures } from '#blocks/record'
import {
  amountsIn,
  isBilled,
  partsIn,
  type RepInfo,
  type StatementAnswer,
} from '#business/statements'
import { alert, html, showProgress } from '#kit'
import {
  acceptNews,
  askAside,
  enter,
  fact,
  fillFormData,
  hear,
  isAmount,
  isCode,
  money,
  newsIn,
  rememberLook,
  save,
  signedKeyboard,
  type Texts,
  t,
  unedited,
  valuesOf,
} from '#runtime'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

interface AmountOptions extends Pick<RepInfo, 'repId'> {
  /** One department's; otherwise it is for the whole customer. */
  isDepartment: boolean
  /** As the screen has them, for where the server doesn't tell more. */
  shown: Pick<RepInfo, 'totalAmount' | 'realAmount' | 'realAmountNote'>
  /** Shows how things stand now. */
  reload: () => unknown
}

/** What can be corrected. */
const labels: Record<string, string> = {
  realAmount: 'lblRealAmount',
  realAmountNote: 'lblNote',
}

/** Nothing when it was sent meanwhile, which ends it; the user has been told then. */
async function loadAmounts(
  { repId, isDepartment, shown }: AmountOptions,
  end: () => void,
): Promise<Texts | undefined> {
  const loading = isDepartment
    ? askAside('/report/customer/ajax/loadReportCustomerDetail', { repId })
    : askAside('/report/ajax/loadReportCustomerDetail', { repId, msgRefId: '', messageType: '' })
  const answer = (await showProgress(loading, t('common.txtLoading'))) as
    | StatementAnswer
    | undefined
  const textsOf = ({ totalAmount, realAmount, realAmountNote }: typeof shown): Texts => ({
    totalAmount: money(totalAmount),
    realAmount: money(realAmount),
    realAmountNote: realAmountNote ?? '',
  })
  if (!answer) return textsOf(shown)
  const { cusInfo } = answer
  const parts = partsIn(answer)
  if (isCode(cusInfo?.sendState, 1) || parts.some(({ repInfo }) => isBilled(repInfo))) {
    end()
    await alert(text('msgIsSent'))
    return undefined
  }
  return textsOf(amountsIn(answer))
}

/** What the screen shows can be older than what another window has entered, which nobody may undo unawares. */
export async function changeAmount(options: AmountOptions): Promise<void> {
  const { repId, reload } = options
  let opened: FormSheet | undefined
  const end = () => {
    opened?.close()
    reload()
  }
  const loaded = await loadAmounts(options, end)
  if (!loaded) return
  rememberLook()
  let edit = unedited(loaded)

  /** What goes out, unless somebody has changed it meanwhile: then the user decides. */
  async function checked() {
    const now = await loadAmounts(options, end)
    if (!now) return undefined
    const { realAmount = '', realAmountNote = '' } = sheet.values
    edit = enter(edit, { realAmount, realAmountNote })
    const news = newsIn(edit, now).filter((name) => labels[name])
    edit = acceptNews(edit, now)
    const values = valuesOf(edit)
    fillFormData(values, sheet.form)
    if (!news.length) {
      return { repId, realAmount: values.realAmount, realAmountNote: values.realAmountNote }
    }
    rememberLook()
    await alert([
      t('record.msgChanged'),
      ...news.map((name) => fact(text(labels[name]!), now[name] || t('record.txtNone'))),
    ])
    return undefined
  }

  const store = async (button: HTMLElement) => {
    const saved = await save({
      url: '/report/customer/ajax/updateRealAmount',
      type: 'get',
      button,
      check: () => (isAmount(sheet.values.realAmount) ? undefined : text('txtRealAmountNull')),
      data: checked,
      // `checked` has just looked.
      isAsSeen: 'anyway',
      hears: (news) => {
        edit = hear(edit, news)
      },
      afterRefusal: reload,
    })
    if (!saved) return
    end()
    await alert(text('msgUpdateSuccess'))
  }

  const sheet = new FormSheet({
    id: 'formAmount',
    about: [repId, loaded.realAmount, loaded.realAmountNote],
    title: text('dlgUpdateTitle'),
    fields: html`${figures([{ label: text('lblTotalAmount'), value: loaded.totalAmount }])}
      <div class="fields">
        <label class="field">
          <span>${text('lblRealAmount')}</span>
          <input
            name="realAmount"
            data-signed
            inputmode=${signedKeyboard()}
            autocomplete="off"
            value=${loaded.realAmount}
          />
        </label>
        ${noteField({ name: 'realAmountNote', label: text('lblNote'), value: loaded.realAmountNote })}
      </div>`,
    buttons: [{ text: t('common.btnSave'), tap: store }],
  })
  opened = sheet
  sheet.open()
}
