// WeChat's payment counter, which stands between the client and the money wherever the client runs.
import { counterBill, payAtCounter } from './client'
import { say } from './texts'

interface CounterChoice {
  text: string
  value: 'pay' | 'payAndLose'
  main?: boolean
}

/** What the payer reads, with what they can do besides giving up. */
export type AtCounter = (
  bill: { title: string; payee: string; amount: string },
  choices: CounterChoice[],
) => Promise<CounterChoice['value'] | undefined>

/** Answers "ok" or "cancel", or what went wrong. */
export async function meetCounter(prepayId: string, ask: AtCounter): Promise<string> {
  const bill = await counterBill(prepayId).catch(() => undefined)
  if (!bill) return 'fail'
  const amount = `¥${bill.amount.toFixed(2)}`
  const choice = await ask({ title: bill.title, payee: bill.receiveComName, amount }, [
    { text: say(`Pay ${amount}`, `支付 ${amount}`), value: 'pay', main: true },
    { text: say('Pay, then lose the connection', '付款后断线'), value: 'payAndLose' },
  ])
  if (!choice) return 'cancel'
  const { message } = await payAtCounter(prepayId)
  if (message) return `fail ${message}`
  return choice === 'pay' ? 'ok' : 'fail'
}
