// The form for the next step in dealing with a question: the state that it gets by it, and who goes on.
import { choiceRow, FormSheet, pickerRow, put } from '#blocks/form'
import { OF_PLATFORM } from '#business/questions'
import { alert, html } from '#kit'
import { fireReloadList, save, t, UrlParam } from '#runtime'
import { pmStaffComId } from '#settings'

const text = (key: string) => t(`pmQuestionInfo.${key}`)

/** `show` shows the question as it is now. */
export function stepSheet(show: () => unknown): FormSheet {
  const questionId = UrlParam.param('id')

  async function send(button: HTMLElement): Promise<void> {
    const saved = await save({
      url: '/pm/pmQuestionLog/savePmQuestionLog',
      button,
      form: sheet.form,
      data: () => ({ comId: OF_PLATFORM, questionId, ...sheet.values }),
      seenIn: `/html/pm/pmQuestionInfo/showPmQuestionInfo.html?id=${questionId}`,
      afterRefusal: show,
    })
    if (!saved) return
    put('bindStaffId', '')
    sheet.form.reset()
    sheet.close()
    fireReloadList()
    await alert(t('common.msgSaveSuccess'))
    show()
  }

  const sheet: FormSheet = new FormSheet({
    title: text('dlgStep'),
    fields: html`${choiceRow({
      name: 'questionState',
      label: text('lblNewState'),
      choices: 'pm_question_state',
      all: t('common.optSelect'),
      isRequired: true,
    })}
      ${pickerRow({
        ...{ kind: 'staff', key: 'bindStaffId', name: 'bindStaffName', sendsName: true },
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
