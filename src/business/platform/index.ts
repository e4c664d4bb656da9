// What the platform itself keeps.
export { articleAddress, articleText } from './article'
export type { ArticleInfo, MessageInfo } from './platform'
