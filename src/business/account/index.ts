// One's own account: passwords, and codes sent to a phone.
export { changePassword, digest, signInWith, tellRefusal } from './password'
export { initSmsCode } from './smsCode'
