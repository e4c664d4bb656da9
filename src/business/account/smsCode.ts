// The button that has a code sent to a phone. Each code costs a wait, which all screens share that send it to the user,
// and which goes on while none of them is open.
import { alert } from '#kit'
import {
  type AjaxOptions,
  ajax,
  disableButton,
  enableButton,
  isButtonEnabled,
  isOk,
} from '#runtime'

const WAIT = 120

interface SmsCodeOptions extends Pick<AjaxOptions, 'error'> {
  /** The call that sends it, where it isn't the usual one. */
  url?: string
  button: HTMLButtonElement
  /** Where the wait is remembered; codes for another phone have a wait of their own. */
  key?: string
  /** The button's text once a wait is over. */
  again: string
  /** Whose phone it is, or nothing when that isn't known yet. The signed-in user's own needs no number. */
  mobile?: () => string | undefined
  /** A refused request costs the wait as well. */
  refusedToo?: boolean
  /** Runs when a code is on its way. */
  sent?: () => unknown
}

/** Seconds until the next code may be asked for. */
function secondsLeft(key: string): number {
  const passed = Math.floor((Date.now() - Number(localStorage.getItem(key))) / 1000)
  // A time ahead of the clock is from before the clock was set.
  return passed >= 0 && passed < WAIT ? WAIT - passed : 0
}

export function initSmsCode({
  url = '/sys/smsInfo/getCode',
  key = 'lastGetSmsCodeTime',
  button,
  again,
  mobile,
  refusedToo,
  sent,
  error,
}: SmsCodeOptions): void {
  function wait(): void {
    disableButton(button, false)
    button.disabled = true
    button.removeAttribute('aria-busy')
    const timer = setInterval(count, 1000)
    count()

    function count() {
      const left = secondsLeft(key)
      if (left) {
        button.textContent = `${left} s`
        return
      }
      clearInterval(timer)
      if (!refusedToo) localStorage.removeItem(key)
      enableButton(button)
      button.textContent = again
    }
  }

  function begin(): void {
    localStorage.setItem(key, String(Date.now()))
    wait()
  }

  async function send(): Promise<void> {
    if (!isButtonEnabled(button)) return
    const data = mobile && { mobile: mobile() }
    if (data && !data.mobile) return
    disableButton(button)
    if (refusedToo) begin()
    const answer = await ajax({ url, data, error })
    if (refusedToo) {
      // Nobody was asked, so nothing need be waited for: the next count ends it.
      if (!answer) localStorage.removeItem(key)
    } else if (isOk(answer)) begin()
    else enableButton(button)
    if (isOk(answer)) sent?.()
    else if (answer) alert(answer.message ?? '')
  }

  button.addEventListener('click', send)
  if (secondsLeft(key)) wait()
}
