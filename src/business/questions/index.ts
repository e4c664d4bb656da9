// Questions about the platform's projects.
export {
  OF_PLATFORM,
  OPEN_STATES,
  type PmCategoryInfo,
  type PmProjectInfo,
  type PmQuestionInfo,
  type PmQuestionLog,
  questionList,
} from './question'
