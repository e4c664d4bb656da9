// Inviting people by a code that they scan, and by a link that is shared.
export { openInvitation } from './invitation'
