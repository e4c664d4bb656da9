// One complaint with all that was said to it, as the washing company and as the customer sees it.
export { showComplaint } from './showComplaint'
