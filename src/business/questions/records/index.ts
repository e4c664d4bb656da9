// The fields of projects, of the questions about them, and of what was done about these.
export { newPictures, questionFields } from './questionFields'
export { categoryFields, logFields, projectFields } from './records'
