// What the platform itself keeps.
export { articleAddress, articleText } from './article'
export { messageScreen } from './messageScreen'
export type { ArticleInfo, MessageInfo, SysLogInfo } from './platform'
