// Complaints of customers.
export {
  type ComComplaintInfo,
  type ComplaintReply,
  calledOff,
  complaintCalls,
  complaintTag,
  isAnswering,
  isCalledOff,
  SETTLED,
} from './complaint'
