// One's own account: passwords, and codes sent to a phone.
export { changePassword, digest, seenBySigningIn } from './password'
export { initSmsCode } from './smsCode'
