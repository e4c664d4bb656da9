// What was asked about the platform's own projects, and how far it has been dealt with.
export interface PmProjectInfo {
  id: number
  comId: number
  projectName: string
  projectManagerStaffId: string
  projectManagerStaffName: string
  description: string
  /** Free text. */
  projectState: string
  createTime: string
}

export interface PmQuestionInfo {
  id: number
  comId: number
  /** The project. */
  pmId: number
  /** Codes of the dictionaries `pm_question_cat`, `pm_question_level` and `pm_question_state`. */
  catId: string
  catName: string
  level: string
  levelName: string
  questionState: string
  questionStateName: string
  title: string
  description: string
  /** Addresses of pictures, joined by commas. */
  attachments: string
  /** Who has raised it: free text. */
  reporter: string
  /** Who is to solve it. */
  bindStaffId: string
  bindStaffName: string
  questionDate: string
  requireDate: string
  planStartDate: string
  planEndDate: string
  realStartDate: string
  realEndDate: string
  publishTime: string
  createTime: string
  pmQuestionLogList?: PmQuestionLog[]
}

/** A step in which somebody has dealt with a question, with the state that it got by it. */
export interface PmQuestionLog {
  id: number
  comId: number
  questionId: number
  questionState: string
  questionStateName: string
  bindStaffId: string
  bindStaffName: string
  description: string
  createTime: string
  nickname: string
}

export interface PmCategoryInfo {
  id: number
  comId: number
  pmId: number
  catName: string
  sort: number
  description: string
  createTime: string
}

/** The states of questions that somebody still has to do something about. */
export const OPEN_STATES = ['0', '1', '2', '3', '4']

/** The platform's records belong to no single company. */
export const OF_PLATFORM = -1

export const questionList = (pmId: unknown): string =>
  `/html/pm/pmQuestionInfo/listPmQuestionInfo.html?pmId=${encodeURIComponent(String(pmId ?? ''))}`
