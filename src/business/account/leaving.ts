// Where one goes from the screens about one's own account.
import { alert } from '#kit'
import { type Answer, homeScreen, loadInPlace, removeLoginInfo, t } from '#runtime'

/** The device forgets who was signed in. */
export function signOut(): void {
  removeLoginInfo()
  loadInPlace('/html/member/login.html', true)
}

const LEAVE_AFTER = 2000

/** What was saved is told, and the home menu follows by itself. */
export function goHomeAfter(saved: Answer): void {
  alert(saved.message || t('common.msgSaveSuccess'))
  setTimeout(() => loadInPlace(homeScreen(), true), LEAVE_AFTER)
}
