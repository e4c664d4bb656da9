// One's own account: passwords, and codes sent to a phone.
export { goHomeAfter, signOut } from './leaving'
export { changePassword, digest } from './password'
export { initSmsCode } from './smsCode'
