// The steps in which questions were dealt with.
import { choiceRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { PmQuestionLog } from '#business/questions'
import { html } from '#kit'
import { dictName, fact, initWindowReady, openWindow, t } from '#runtime'

/**
 * Shows the recorded steps as a list that can be searched by question and by state. Each row leads
 * to the page that shows the step, and its actions offer editing and deletion.
 */
const text = (key: string) => t(`pmQuestionLog.${key}`)

initWindowReady({
  plusReady() {
    new ListScreen<PmQuestionLog>({
      url: '/pm/pmQuestionLog/loadPmQuestionLogList',
      queryTitle: text('dlgQuery'),
      query: html`${textRow({ name: 'questionId', label: text('lblQuestion') })}
        ${choiceRow({
          name: 'questionState',
          label: text('lblState'),
          choices: 'pm_question_state',
          all: t('common.optSelect'),
        })}`,
      // The record holds its state as a code, so dictName looks the words up in pm_question_state,
      // the same dictionary that feeds the choice in the query. The heading shows the question's
      // id and not its title.
      row: (record) =>
        html`<div>
          <h3>${fact(text('lblQuestion'), record.questionId)}</h3>
          ${factLines([
            [text('lblState'), dictName('pm_question_state', record.questionState)],
            [text('lblNote'), record.description],
          ])}
        </div>`,
      open: ({ id }) => `/html/pm/pmQuestionLog/showPmQuestionLog.html?id=${id}`,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/pm/pmQuestionLog/editPmQuestionLog.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/pm/pmQuestionLog/updateState',
        // One step is deleted at a time, yet its id is sent in a list: id 7 becomes [7].
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
