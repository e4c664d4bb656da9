// What the platform's reports on all companies tell, and how they are asked for.
export { ofEverybody, periodQuery, platformText } from './query'
export * from './rows'
