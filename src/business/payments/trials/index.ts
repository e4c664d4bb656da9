// Forms with which the platform's administrators try the server's ways to pay, one by one.
export { openTrial } from './openTrial'
