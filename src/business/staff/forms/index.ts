// The forms in which a company keeps its own staff, and the staff of its customers.
export { addMember } from './addMember'
export { editMember } from './editMember'
