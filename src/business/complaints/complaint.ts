// What a customer complains about to its washing company, and what both say to it until it is settled.
import { html, type TemplateResult } from '#kit'
import { isCode, isWasher, type RecordState, t } from '#runtime'

export interface ComComplaintInfo {
  id: number
  /** The washing company that it is addressed to. */
  comId: number
  comName: string
  /** The customer that has filed it. */
  cusComId: number
  cusComName: string
  /** Codes of the dictionaries `complaint_type` and `complaint_state`. */
  complaintType: string
  complaintTypeName: string
  complaintState: string
  complaintStateName: string
  content: string
  /** Addresses of pictures, joined by commas. */
  images: string
  /** Who looks after it at the washing company; 0 for nobody. */
  currentStaffId: number
  currentNickname: string
  /** Complaints can belong together, and answer each other. */
  parentId: number
  replayRefId: number
  /** 2: the customer has called it off. */
  state: RecordState
  createTime: string
  comComplaintLogList?: ComplaintReply[]
}

/** With what the complaint has become by it. */
export interface ComplaintReply {
  id: number
  createTime: string
  nickname: string
  complaintStateName: string
  content: string
  /** Who goes on with it. */
  currentNickname: string
}

/** The state in which nobody has to go on with it. */
export const SETTLED = 2

export const complaintCalls = '/company/comComplaintInfo/'

/** Washing companies answer complaints and hand them on; customers only have their say. */
export const isAnswering = (): boolean => isWasher()

export const isCalledOff = ({ state }: ComComplaintInfo): boolean => isCode(state, 2)

export const calledOff = (): string => t('showComComplaintInfo.txtCalledOff')

export function complaintTag(complaint: ComComplaintInfo): TemplateResult {
  if (isCalledOff(complaint)) return html`<span class="tag">${calledOff()}</span>`
  const css = isCode(complaint.complaintState, SETTLED) ? 'tag-good' : 'tag-wait'
  return html`<span class="tag ${css}">${complaint.complaintStateName}</span>`
}
