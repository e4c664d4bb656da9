// /invoice/auth/…, /invoice/fpReport/…: what the server asks of the tax platform, and what that wants first.
import { type Answer, type Calls, ok, type Request, refuse, save } from './call'

/** A call that the platform has to answer, which it does once its demands are met. */
export const byPlatform = (run: (request: Request) => Answer) => (request: Request) => {
  // The refusal is asked for at each call, before run, so nothing in run happens while a demand is
  // open. Sending the text message is handed over as a function, which leaves it to the platform
  // whether one goes out.
  const { site } = request
  const refusal = site.taxPlatform.refusal((...sms) => site.sendSms(...sms))
  return refusal ?? run(request)
}

/**
 * Amounts are kept as texts. Missing or unreadable ones count as 0, so that one of them can't turn
 * the whole sum into NaN: '10.50', undefined and 'x' give 10.5.
 */
const sum = (amounts: (string | undefined)[]) =>
  amounts.reduce((all, amount) => all + (Number(amount) || 0), 0)
/**
 * The full limit, from which queryTotal takes what has been used.
 */
const credit = 750_000

export const taxPlatform: Calls = {
  '/invoice/auth/uploadVerificationCode': save(({ params, site }) =>
    site.taxPlatform.takeCode((...sent) => site.takeSmsCode(...sent), params.text('smsCode'))
      ? ok()
      : refuse('验证码不正确！'),
  ),

  '/invoice/auth/getAuthQRCode': ({ site, origin }) => {
    // The id ties three steps together: it is part of the address that the code leads to, it goes
    // back to the client, and the client then asks getQrCodeAuthState about it.
    const rzid = site.taxPlatform.beginCheck()
    return ok({ rzid, ewm: `${origin}/sandbox/face/${rzid}` })
  },

  '/invoice/auth/getQrCodeAuthState': ({ params, site }) =>
    site.taxPlatform.isRecognised(params.text('rzid')) ? ok({ slzt: '2' }) : refuse('尚未认证！'),

  '/invoice/fpReport/queryTotal': byPlatform(({ world, staff }) => {
    const issued = world.invoices.where(
      ({ comId, fpStatus }) => comId === staff.comId && fpStatus === '5',
    )
    // A reversed invoice keeps state '5' and is marked by chzt, so it is in both lists and its
    // amount has to be taken off once.
    const reversed = issued.filter(({ chzt }) => chzt === '1')
    const [fphjje, hpkjje] = [issued, reversed].map((each) => sum(each.map(({ jshj }) => jshj)))
    // With 100 and 50 issued and the 50 reversed, fphjje is 150, hpkjje 50 and used 100, which
    // leaves 749900 of the credit.
    const used = fphjje! - hpkjje!
    const figures = { zsxed: credit, ysyfpsxed: used, sysxed: credit - used, fphjje }
    // Every figure has to be a number up to here, as the next step turns each into a text with two
    // decimals, such as '749900.00'.
    const told = Object.entries({ ...figures, byhtsxed: hpkjje, hpkjje })
    return ok(Object.fromEntries(told.map(([name, value]) => [name, value!.toFixed(2)])), {
      extra: { redData: { fphjje: null, hpkjje: hpkjje!.toFixed(2) } },
    })
  }),
}
