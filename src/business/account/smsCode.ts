// The button that has a code sent to a phone. Each code costs a wait, which all screens share that send it to the user,
// and which goes on while none of them is open.
import { alert } from '#kit'
import { ajax, disableButton, enableButton, isButtonEnabled, isOk } from '#runtime'

const WAIT = 120
/** Where the wait is remembered. */
const KEY = 'lastGetSmsCodeTime'

interface SmsCodeOptions {
  button: HTMLButtonElement
  /** The button's text once a wait is over. */
  again: string
  /** Whose phone it is, or nothing when that isn't known yet. The signed-in user's own needs no number. */
  mobile?: () => string | undefined
  /** A refused request costs the wait as well. */
  refusedToo?: boolean
}

/** Seconds until the next code may be asked for. */
function secondsLeft(): number {
  const passed = Math.floor((Date.now() - Number(localStorage.getItem(KEY))) / 1000)
  // A time ahead of the clock is from before the clock was set.
  return passed >= 0 && passed < WAIT ? WAIT - passed : 0
}

export function initSmsCode({ button, again, mobile, refusedToo }: SmsCodeOptions): void {
  function wait(): void {
    disableButton(button, false)
    button.disabled = true
    button.removeAttribute('aria-busy')
    const timer = setInterval(count, 1000)
    count()

    function count() {
      const left = secondsLeft()
      if (left) {
        button.textContent = `${left} s`
        return
      }
      clearInterval(timer)
      if (!refusedToo) localStorage.removeItem(KEY)
      enableButton(button)
      button.textContent = again
    }
  }

  function begin(): void {
    localStorage.setItem(KEY, String(Date.now()))
    wait()
  }

  async function send(): Promise<void> {
    if (!isButtonEnabled(button)) return
    const data = mobile && { mobile: mobile() }
    if (data && !data.mobile) return
    disableButton(button)
    if (refusedToo) begin()
    const answer = await ajax({ url: '/sys/smsInfo/getCode', data })
    if (refusedToo) {
      // Nobody was asked, so nothing need be waited for: the next count ends it.
      if (!answer) localStorage.removeItem(KEY)
    } else if (isOk(answer)) begin()
    else enableButton(button)
    if (answer && !isOk(answer)) alert(answer.message ?? '')
  }

  button.addEventListener('click', send)
  if (secondsLeft()) wait()
}
