// One's own account: passwords, and codes sent to a phone.
export { goHomeAfter, signOut } from './leaving'
export { changePassword, digest, signInWith, tellRefusal } from './password'
export { initSmsCode } from './smsCode'
