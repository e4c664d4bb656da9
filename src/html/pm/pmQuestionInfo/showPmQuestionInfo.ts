// A question with all that was done about it, and the next step.
import { logCard } from '#blocks/record'
import { RecordView } from '#blocks/recordScreen'
import { OF_PLATFORM, type PmQuestionInfo } from '#business/questions'
import { questionFields } from '#business/questions/records'
import { fact, initWindowReady, openWindow, stepOut, t, UrlParam } from '#runtime'
import { stepSheet } from './stepSheet'

/**
 * Loads one question by the id in the page's address and shows its fields, with the log of steps
 * below them. Two actions lead on: one opens the edit page, the other opens the sheet for the next
 * step. View and sheet know each other, as the sheet reloads the view after a step is saved.
 */
const text = (key: string) => t(`pmQuestionInfo.${key}`)

initWindowReady({
  plusReady() {
    const view = new RecordView<PmQuestionInfo>({
      fields: questionFields(),
      load: '/pm/pmQuestionInfo/loadPmQuestionInfo',
      params: { comId: OF_PLATFORM, id: UrlParam.param('id') },
      // Each step keeps its other fields, while its state's name and its description move to state
      // and note for the log card. A question without a list of steps hands undefined on to
      // logCard.
      below: ({ pmQuestionLogList: steps }) =>
        logCard(
          text('grpLog'),
          steps?.map(({ questionStateName, description, ...step }) => ({
            ...step,
            state: fact(text('lblChangedTo'), questionStateName),
            note: description,
          })),
        ),
      actions: [
        {
          text: text('btnEdit'),
          // A half-written step waits here.
          tap: ({ id }) =>
            stepOut(() => openWindow(`/html/pm/pmQuestionInfo/editPmQuestionInfo.html?id=${id}`)),
        },
        { text: text('btnStep'), isMain: true, tap: () => sheet.open() },
      ],
    })
    // The sheet needs the finished view, so it is made second. The main action reads sheet only
    // when tapped, by which time this line has run.
    const sheet = stepSheet(view)
  },
})
