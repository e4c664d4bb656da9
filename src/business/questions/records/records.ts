// Whatever is kept beside the questions themselves.
import { choice, type Field, lines, picked, text, unseen } from '#blocks/recordScreen'
import type { PmCategoryInfo, PmProjectInfo, PmQuestionLog } from '#business/questions'
import { t } from '#runtime'
import { pmStaffComId } from '#settings'

/** Who manages a new project is typed: it may be somebody without an account. */
export const projectFields = (): Field<PmProjectInfo>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  text('projectName', t('pmProjectInfo.lblName'), { on: ['add'], required: true }),
  text('projectName', t('pmProjectInfo.lblName'), { on: ['edit', 'show'] }),
  text('projectManagerStaffName', t('pmProjectInfo.lblManager'), { on: ['add', 'show'] }),
  picked('projectManagerStaffId', t('pmProjectInfo.lblManager'), {
    on: ['edit'],
    from: 'staff',
    shows: 'projectManagerStaffName',
    // The staff offered belong to the company in the settings, whatever `comId` the project has.
    // Editing stores the id of the person picked, while adding only takes a typed name.
    params: () => ({ comId: pmStaffComId }),
  }),
  text('projectState', t('pmProjectInfo.lblState'), { on: ['edit', 'show'] }),
  lines('description', t('pmProjectInfo.lblDescription'), {
    on: ['add'],
    rows: 8,
    hint: t('pmProjectInfo.phDescription'),
  }),
]

/**
 * The project is entered as its bare id, in a plain text field. `id` and `comId` go along unseen
 * when a category is edited, and are no part of adding one.
 */
export const categoryFields = (): Field<PmCategoryInfo>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  text('catName', t('pmCategoryInfo.lblName')),
  text('pmId', t('pmCategoryInfo.lblProject')),
  text('sort', t('pmCategoryInfo.lblSort')),
]

/**
 * The state comes from the same dictionary as that of a question, so the codes of both can be
 * compared. The question itself is given by its id.
 */
export const logFields = (): Field<PmQuestionLog>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  text('questionId', t('pmQuestionLog.lblQuestion')),
  choice('questionState', t('pmQuestionLog.lblState'), 'pm_question_state'),
]
