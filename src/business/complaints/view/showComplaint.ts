/*
 * Shows one complaint with its replies and lets the reader answer it. The record view loads the
 * complaint, draws its fields and puts the replies below them as log entries. The reply sheet is
 * created with that view, so that it can load the complaint again once an answer is saved.
 * Customers also get an action for calling the complaint off, which reloads the view in the same
 * way.
 */
import { updateState } from '#blocks/list'
import { type LogEntry, logCard } from '#blocks/record'
import { choice, lines, pictures, type RecordAction, RecordView, text } from '#blocks/recordScreen'
import {
  type ComComplaintInfo,
  type ComplaintReply,
  calledOff,
  complaintCalls,
  isCalledOff,
} from '#business/complaints'
import { fact, t } from '#runtime'
import { replySheet } from './replySheet'

const label = (key: string) => t(`showComComplaintInfo.${key}`)

const state = () => {
  const field = choice<ComComplaintInfo>(
    'complaintState',
    label('lblComplaintState'),
    'complaint_state',
  )
  // Keeps everything of the choice field except how its value is read.
  return {
    ...field,
    // Calling off is recorded in `state`, apart from `complaintState`, so without this the row
    // would go on naming the complaint's earlier state.
    read: (values: Parameters<NonNullable<typeof field.read>>[0], complaint: ComComplaintInfo) =>
      isCalledOff(complaint) ? calledOff() : field.read?.(values, complaint),
  }
}

/** `reader` is who looks at it: the customer can call it off, and isn't told who goes on with it. */
export function showComplaint(reader: 'washer' | 'customer'): void {
  const isCustomer = reader === 'customer'

  // An empty state or next handler stays empty here, instead of becoming a label without a value.
  const reply = (given: ComplaintReply): LogEntry => {
    const { complaintStateName: state, content, currentNickname: next } = given
    return {
      ...given,
      state: state && fact(label('lblLogStatus'), state),
      note: content,
      more: isCustomer ? '' : next && fact(label('lblAssign'), next),
    }
  }

  const callOff: RecordAction<ComComplaintInfo> = {
    text: label('btnCallOff'),
    when: (_, complaint) => !isCalledOff(complaint),
    async tap({ id }, button) {
      // Complaint 7 is sent as `{ id: [7], state: 2 }`. 2 is also what `isCalledOff` looks for, so
      // a complaint that comes back with it no longer offers this action.
      const isDone = await updateState({
        url: `${complaintCalls}updateState`,
        data: { id: [id], state: 2 },
        question: label('askCallOff'),
        done: t('common.msgSaveSuccess'),
        button,
        afterRefusal: view.load,
      })
      if (isDone) view.load()
    },
  }

  // `view` and `sheet` are used in functions written before the two are assigned. That works
  // because those functions run on a tap, when both exist.
  const view: RecordView<ComComplaintInfo> = new RecordView<ComComplaintInfo>({
    load: `${complaintCalls}loadComComplaintInfo`,
    fields: [
      isCustomer ? text('comName', label('lblComName')) : text('cusComName', label('lblCustomer')),
      choice('complaintType', label('lblComplaintType'), 'complaint_type'),
      state(),
      lines('content', label('lblDesc')),
      pictures('images', label('lblAttachment')),
    ],
    below: ({ comComplaintLogList: replies }) =>
      logCard(label('lblReplyRecord'), replies?.map(reply)),
    actions: [
      ...(isCustomer ? [callOff] : []),
      { text: label('btnReply'), id: 'btnReply', isMain: true, tap: () => sheet.open() },
    ],
  })
  const sheet = replySheet(view)
}
