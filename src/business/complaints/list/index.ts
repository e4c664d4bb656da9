// The list of complaints, as the washing company and as the customer has it.
export { complaintList } from './complaintList'
