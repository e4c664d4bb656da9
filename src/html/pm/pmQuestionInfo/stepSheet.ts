// The form for the next step in dealing with a question: the state that it gets by it, and who goes on.
import { asSeen, loadAgain } from '#blocks/decision'
import { choiceRow, FormSheet, pickerRow, put } from '#blocks/form'
import type { RecordView } from '#blocks/recordScreen'
import { OF_PLATFORM, type PmQuestionInfo } from '#business/questions'
import { alert, html } from '#kit'
import { type Answer, getLoginInfo, isCode, requestQuietly, save, t, UrlParam } from '#runtime'
import { pmStaffComId } from '#settings'

const text = (key: string) => t(`pmQuestionInfo.${key}`)

/** Servers write line breaks in their own way. */
const wordsOf = (note?: string | null) => (note ?? '').trim().replace(/\s+/g, ' ')

/** `shown` is the question as the user has it before them. */
export function stepSheet(
  view: RecordView<PmQuestionInfo>,
  shown: () => PmQuestionInfo,
): FormSheet {
  const questionId = UrlParam.param('id')
  const url = '/pm/pmQuestionInfo/loadPmQuestionInfo'
  const asked = { comId: OF_PLATFORM, id: questionId }

  /** Whether the step has arrived though no answer came: then the log has one more like it. */
  async function find(): Promise<Answer | undefined> {
    const answer = await requestQuietly<PmQuestionInfo>(url, asked)
    if (typeof answer === 'string') return undefined
    const { questionState, description, bindStaffId } = sheet.values
    const known = (shown().pmQuestionLogList ?? []).map(({ id }) => id)
    const isStored = answer.data?.pmQuestionLogList?.some(
      (step) =>
        !known.includes(step.id) &&
        // A colleague may have taken one like it meanwhile.
        step.nickname === getLoginInfo().nickname &&
        (!bindStaffId || isCode(step.bindStaffId, bindStaffId)) &&
        String(step.questionState) === questionState &&
        wordsOf(step.description) === wordsOf(description),
    )
    return isStored ? { state: 0, data: undefined } : undefined
  }

  const isStillThere = asSeen(
    () => [shown()],
    ({ questionStateName }) => ({
      content: [],
      progress: [[text('lblState'), questionStateName]],
    }),
    () =>
      loadAgain<PmQuestionInfo, PmQuestionInfo>(
        url,
        asked,
        ({ data }) => ({
          now: data,
          isOthers: String(data.questionState) !== sheet.values.questionState,
          end: view.load,
        }),
        view.loadOrLeave,
      ),
  )

  async function send(button: HTMLElement): Promise<void> {
    const saved = await save({
      url: '/pm/pmQuestionLog/savePmQuestionLog',
      button,
      form: sheet.form,
      data: () => ({ comId: OF_PLATFORM, questionId, ...sheet.values }),
      repeats: { find, lookIn: `/html/pm/pmQuestionInfo/showPmQuestionInfo.html?id=${questionId}` },
      isAsSeen: isStillThere,
      // Somebody may have deleted the question.
      afterRefusal: view.loadOrLeave,
    })
    if (!saved) return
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
      isRequired: true,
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
