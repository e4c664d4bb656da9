// What the platform itself keeps.
export type { ArticleInfo, MessageInfo } from './platform'
