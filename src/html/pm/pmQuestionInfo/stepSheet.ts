// The form for the next step in dealing with a question: the state that it gets by it, and who goes on.
import { choiceRow, FormSheet, pickerRow, put } from '#blocks/form'
import type { RecordView } from '#blocks/recordScreen'
import { OF_PLATFORM, type PmQuestionInfo } from '#business/questions'
import { alert, html } from '#kit'
import { save, t, UrlParam } from '#runtime'
import { pmStaffComId } from '#settings'

/**
 * Builds the sheet in which the next step for a question is written and returns it to the page,
 * which opens it. On OK the values are posted together with the question's id from the address;
 * after success the sheet is emptied and closed, and the view behind it loads again.
 */
const text = (key: string) => t(`pmQuestionInfo.${key}`)

/** `view` shows the question. */
export function stepSheet(view: RecordView<PmQuestionInfo>): FormSheet {
  const questionId = UrlParam.param('id')

  // A save that yields nothing ends here, with the sheet still open and its entries kept. The view
  // is loaded again only after the awaited message is done with.
  async function send(button: HTMLElement): Promise<void> {
    const saved = await save({
      url: '/pm/pmQuestionLog/savePmQuestionLog',
      button,
      form: sheet.form,
      // This is a function, so the sheet's values are read when save calls it and not when the
      // options are put together.
      data: () => ({ comId: OF_PLATFORM, questionId, ...sheet.values }),
      stores: 'addition',
      // Somebody may have deleted the question.
      afterRefusal: view.loadOrLeave,
    })
    if (!saved) return
    // form.reset() does not change the value of a hidden input, so the id of the chosen person is
    // emptied by name. An id left over would go out with the next step.
    put('bindStaffId', '')
    sheet.form.reset()
    sheet.close()
    await alert(t('common.msgSaveSuccess'))
    view.load()
  }

  const sheet: FormSheet = new FormSheet({
    title: text('dlgStep'),
    isLong: true,
    fields: html`${choiceRow({
      name: 'questionState',
      label: text('lblNewState'),
      choices: 'pm_question_state',
      all: t('common.optSelect'),
    })}
      ${pickerRow({
        kind: 'staff',
        key: 'bindStaffId',
        name: 'bindStaffName',
        sendsName: true,
        label: text('lblAssignee'),
        params: { comId: pmStaffComId },
      })}
      <div class="fields">
        <label class="field">
          <span>${t('common.lblNote')}</span>
          <textarea name="description" rows="7"></textarea>
        </label>
      </div>`,
    buttons: [{ text: t('common.btnOK'), tap: send }],
  })
  return sheet
}
