// What the platform itself keeps: messages to people, articles, and a log of what they did.

/** One person's copy of a message. */
export interface MessageInfo {
  refId: number
  messageId: number
  comId: number
  staffId: number
  /** The record that the message is about. */
  businessId: number
  /** 0 a plain notice; anything else opens `businessUrl`. */
  messageType: number
  /** 1: read. */
  messageState: 0 | 1
  createTime: string
  businessUrl: string
  content: string
}

export interface ArticleInfo {
  articleId: number
  title: string
  summary: string
  /** Opened in place of the article's own text. */
  url: string
  /** Markup. */
  content: string
}

/** Something that somebody did. */
export interface SysLogInfo {
  id: number
  comId: number
  /** The kind of records that it concerns. */
  module: string
  note: string
  nickname: string
  createTime: string
}
