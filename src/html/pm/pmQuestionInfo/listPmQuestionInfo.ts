// What was asked about a project: what is still open, until another state is asked for.
import { choiceRow, dateRow, pickDateInto, pickerRow, textRow } from '#blocks/form'
import { given, ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import { OF_PLATFORM, OPEN_STATES, type PmQuestionInfo } from '#business/questions'
import { addToTitleBar, html, icon, nothing } from '#kit'
import { initWindowReady, json2parameter, openWindow, t, UrlParam } from '#runtime'
import { pmStaffComId } from '#settings'
import './questionRow.css'

/**
 * Once the window is ready, this puts an add button in the title bar and builds the list screen
 * for a project's questions. The parameters of the page's address become the list's presets, and
 * the pmId among them is handed on to the add page. The list screen gets everything else as
 * options: how a query becomes request parameters, how a row is drawn, and where a tap, an edit or
 * a deletion leads. The helpers above only shorten the query form, whose labels come from the
 * texts under pmQuestionInfo.
 */
const text = (key: string) => t(`pmQuestionInfo.${key}`)

/** People know the categories by these. */
const marks: Record<string, unknown> = {
  1: html`<i class="category bad">${icon('circle-question-mark', 18)}</i>`,
  2: html`<i class="category good">${icon('navigation', 18)}</i>`,
  3: html`<i class="category place">${icon('map-pin', 18)}</i>`,
  4: html`<i class="category">${icon('info', 18)}</i>`,
}

const choice = (name: string, label: string, choices: string) =>
  choiceRow({ name, label: text(label), choices, all: t('common.optSelect') })

/**
 * The row and the date picker share one id, so the picked day lands in the row that opened the
 * picker.
 */
const day = (id: string, label: string) =>
  dateRow({ id, label: text(label), open: () => pickDateInto(id) })

initWindowReady({
  plusReady() {
    const address = UrlParam.texts()
    addToTitleBar(
      html`<button
        type="button"
        url="/html/pm/pmQuestionInfo/addPmQuestionInfo.html?${json2parameter({ pmId: address.pmId })}"
        aria-label=${t('common.btnAdd')}
      >${icon('plus')}</button>`,
    )
    new ListScreen<PmQuestionInfo>({
      url: '/pm/pmQuestionInfo/loadPmQuestionInfoList',
      presets: address,
      // As long as no state is asked for, OPEN_STATES goes along as questionStates. Once one is
      // chosen, that list becomes undefined and the single questionState from the query decides.
      // given(query) is spread last, so whatever it holds wins over the two entries above it.
      params: (query) => ({
        comId: OF_PLATFORM,
        questionStates: query.questionState ? undefined : OPEN_STATES,
        ...given(query),
      }),
      queryTitle: text('dlgQuery'),
      query: html`${choice('catId', 'lblCategory', 'pm_question_cat')}
        ${choice('questionState', 'lblState', 'pm_question_state')}
        ${choice('level', 'lblLevel', 'pm_question_level')}
        ${textRow({ name: 'title', label: text('lblTitle') })}
        ${day('questionDate', 'lblQuestionRaised')} ${day('requireDate', 'lblWanted')}
        ${textRow({ name: 'reporter', label: text('lblReporter') })}
        ${pickerRow({
          kind: 'staff',
          key: 'bindStaffId',
          name: 'bindStaffName',
          sendsName: true,
          label: text('lblAssignee'),
          params: { comId: pmStaffComId },
        })}`,
      // A catId from 1 to 4 finds its icon in marks, as a number used as a key is looked up as a
      // string. Any other category shows the title without an icon.
      row: (question) =>
        html`<div>
            <h3>${marks[question.catId] ?? nothing}${question.title}</h3>
            <div class="question-facts">
              ${factLines([
                [text('lblLevel'), question.levelName],
                [text('lblCategory'), question.catName],
                [text('lblRaised'), question.questionDate],
                [text('lblWanted'), question.requireDate],
                [text('lblReporter'), question.reporter],
                [text('lblAssignee'), question.bindStaffName],
                [text('lblState'), question.questionStateName],
              ])}
            </div>
          </div>`,
      open: ({ id }) => `/html/pm/pmQuestionInfo/showPmQuestionInfo.html?id=${id}`,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/pm/pmQuestionInfo/editPmQuestionInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/pm/pmQuestionInfo/updateState',
        question: false,
        // The address gets a list of ids, so a single question with id 7 goes out as [7].
        data: ({ id }) => ({ id: [id], comId: OF_PLATFORM }),
        done: t('common.msgDeleteSuccess'),
      },
    })
  },
})
