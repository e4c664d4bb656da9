/*
 * Describes a question once for adding, editing and showing it: `on` names the modes in which a
 * field takes part. Beside that list, the comma-joined picture addresses are compared with those
 * of the record before, to tell which are new.
 */
import {
  choice,
  date,
  type Field,
  type FieldOptions,
  lines,
  picked,
  pictures,
  text,
  unseen,
} from '#blocks/recordScreen'
import { OF_PLATFORM, type PmQuestionInfo } from '#business/questions'
import { format, t } from '#runtime'
import { pmStaffComId } from '#settings'

const label = (key: string) => t(`pmQuestionInfo.${key}`)

/** Known only once somebody deals with it. */
const later: FieldOptions<PmQuestionInfo> = { on: ['edit', 'show'] }

/**
 * One name may stand twice if its modes differ, as `questionDate` and `attachments` do. The list
 * is built anew on each call, so the preset date is the day of the call, not of loading the
 * module.
 */
export const questionFields = (): Field<PmQuestionInfo>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { preset: OF_PLATFORM }),
  unseen('pmId', { on: ['add'] }),
  choice('catId', label('lblCategory'), 'pm_question_cat', { required: true }),
  choice('level', label('lblLevel'), 'pm_question_level', { required: true }),
  text('title', label('lblTitle'), { required: true }),
  date('questionDate', label('lblRaised'), {
    on: ['add', 'edit'],
    preset: format(new Date(), 'yyyy-MM-dd'),
  }),
  date('questionDate', label('lblQuestionRaised'), { on: ['show'] }),
  date('requireDate', label('lblWanted')),
  text('reporter', label('lblReporter')),
  text('questionStateName', label('lblState'), { on: ['show'] }),
  date('planStartDate', label('lblPlanStart'), later),
  date('planEndDate', label('lblPlanEnd'), later),
  date('realStartDate', label('lblRealStart'), later),
  date('realEndDate', label('lblRealEnd'), later),
  date('publishTime', label('lblPublished'), later),
  picked('bindStaffId', label('lblAssignee'), {
    from: 'staff',
    shows: 'bindStaffName',
    // Not the question's own `comId`, which is preset to -1 and names no company with staff.
    params: () => ({ comId: pmStaffComId }),
  }),
  lines('description', label('lblDescription'), { rows: 8 }),
  pictures('attachments', label('lblPictures'), { on: ['add', 'edit'], keepsSaved: true }),
  pictures('attachments', label('lblAttachments'), { on: ['show'] }),
]

/** The server takes pictures that a question didn't have yet one by one, too. */
export const newPictures = (
  { attachments = '' }: { attachments?: string },
  before?: PmQuestionInfo,
): { imgUrl: string[] } => {
  // From "a,b" to "b,c" only "c" is new. Without a record before, every address is; the empty text
  // that splitting "" gives is dropped.
  const known = before?.attachments?.split(',') ?? []
  return { imgUrl: attachments.split(',').filter((each) => each && !known.includes(each)) }
}
