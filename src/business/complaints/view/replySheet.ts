// The form for an answer to a complaint. A washing company also says how things stand, and who goes on with it.
import { choiceRow, chosenRow, FormSheet, fieldValue, pickInto, put } from '#blocks/form'
import type { RecordView } from '#blocks/recordScreen'
import { type ComComplaintInfo, complaintCalls, isAnswering, SETTLED } from '#business/complaints'
import { alert, html } from '#kit'
import { isCode, save, t, UrlParam } from '#runtime'

const text = (key: string) => t(`showComComplaintInfo.${key}`)

/** `view` shows the complaint. */
export function replySheet(view: RecordView<ComComplaintInfo>): FormSheet {
  // The row, the picker and the request all take the names of the two fields from here, so they
  // can't drift apart.
  const handler = { key: 'currentStaffId', name: 'currentStaffName' }
  // Worked out afresh at each call, since the chosen state can change while the sheet is open. It
  // reads `sheet`, which is assigned further down, so it must not be called before that.
  const hasHandler = () => isAnswering() && !isCode(sheet.values.complaintState, SETTLED)

  async function send(button: HTMLElement): Promise<void> {
    const { complaintState, content } = sheet.values
    // For a customer's answer, or once the state is `SETTLED`, both handler fields go out empty,
    // even if somebody had been picked before the state was changed.
    const saved = await save({
      url: `${complaintCalls}saveLog`,
      button,
      data: {
        complaintId: UrlParam.param('id'),
        complaintState,
        content,
        currentStaffId: hasHandler() ? fieldValue(handler.key) : '',
        currentStaffName: hasHandler() ? fieldValue(handler.name) : '',
      },
      stores: 'addition',
      afterRefusal: view.load,
    })
    // Without a save the sheet stays open and nothing in it is cleared, so the text isn't lost.
    if (!saved) return
    put(handler.key, '')
    sheet.form.reset()
    // Resetting a form fires no `change` event, so the listener below doesn't run and the row for
    // the next handler has to be brought up to date here.
    drawHandler()
    sheet.close()
    await alert(t('common.msgSaveSuccess'))
    // Comes after the user has dismissed the message, and fetches the complaint again with the new
    // answer.
    view.load()
  }

  const sheet: FormSheet = new FormSheet({
    id: 'formReply',
    title: text('dlgReplyTitle'),
    isLong: true,
    fields: html`<div ?hidden=${!isAnswering()}>
        ${choiceRow({
          name: 'complaintState',
          label: text('lblComplaintState'),
          choices: 'complaint_state',
          all: t('common.optSelect'),
        })}
        ${chosenRow({
          ...handler,
          label: text('lblNextStaff'),
          box: 'boxNextStaff',
          open: () => pickInto('staff', handler),
        })}
      </div>
      <div class="fields">
        <label class="field">
          <span>${text('lblReplyNote')}</span>
          <textarea name="content" rows="7"></textarea>
        </label>
      </div>`,
    buttons: [{ text: t('common.btnOK'), id: 'btnSaveReply', tap: send }],
  })
  const drawHandler = () => {
    sheet.form.querySelector<HTMLElement>('#boxNextStaff')!.hidden = !hasHandler()
  }
  // `change` events bubble, so one listener on the form notices a new state whichever field it
  // comes from.
  sheet.form.addEventListener('change', drawHandler)
  // Sets the row right for the initial state, before anything has changed.
  drawHandler()
  return sheet
}
