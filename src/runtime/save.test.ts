import { beforeEach, expect, test, vi } from 'vitest'
import { ajax } from './ajax'
import { updateLoginInfo } from './loginInfo'
import { save } from './save'
import { Submission } from './submission'

vi.mock(import('./ajax'), async (original) => ({ ...(await original()), ajax: vi.fn() }))

const answers = (...states: number[]) => {
  for (const state of states) {
    vi.mocked(ajax).mockResolvedValueOnce({ state, data: undefined, message: `question ${state}` })
  }
}
const sent = () => vi.mocked(ajax).mock.calls.map(([{ url, data }]) => ({ url, data }))

const tap = (text: string) =>
  vi.waitFor(() => {
    const buttons = [...document.querySelectorAll<HTMLElement>('.weui-dialog button')]
    buttons.find((button) => button.textContent === text)!.click()
  })

beforeEach(() => {
  vi.mocked(ajax).mockReset()
  document.body.innerHTML =
    '<button id="btnSave"></button><form><input name="rows[0].qty" value="2"></form>'
})

test('what the user replies to a question goes out with the same form', async () => {
  answers(-3, 0)
  const saved = save({
    url: '/save',
    button: 'btnSave',
    form: 'form',
    questions: {
      '-3': [
        { text: 'allow', fields: { outFlag: 1 } },
        { text: 'leave them out', fields: { outFlag: 2 } },
        { text: 'cancel' },
      ],
    },
  })
  await tap('leave them out')
  expect(await saved).toMatchObject({ state: 0 })
  expect(sent().map(({ data }) => decodeURIComponent(String(data)))).toEqual([
    'rows[0].qty=2',
    'rows[0].qty=2&outFlag=2',
  ])
})

test('beside JSON the reply stands in the address, and the next question can depend on it', async () => {
  answers(-2, -1)
  const saved = save({
    url: '/save?confirmFlag=0',
    contentType: 'application/json',
    button: 'btnSave',
    data: [{ qty: 2 }],
    questions: ({ confirmFlag }) =>
      confirmFlag ? {} : { '-2': { confirmFlag: 1 }, '-1': { confirmFlag: 1 } },
  })
  await tap('确定')
  await vi.waitFor(() => expect(document.body.textContent).toContain('question -1'))
  await tap('确定')
  expect(await saved).toBeUndefined()
  const data = [{ qty: 2 }]
  expect(sent()).toEqual([
    { url: '/save?confirmFlag=0', data },
    { url: '/save?confirmFlag=1', data },
  ])
})

test('who gives up at a question sends nothing more, and the button is free again', async () => {
  answers(-2)
  const saved = save({ url: '/save', button: 'btnSave', data: { qty: 1 } })
  await tap('取消')
  expect(await saved).toBeUndefined()
  expect(sent()).toHaveLength(1)
  expect(document.getElementById('btnSave')).toHaveProperty('disabled', false)
})

test('a change that was refused is sent again as a new submission, an addition as the same', async () => {
  const ids = async (seenIn?: string) => {
    const sent: number[] = []
    for (let tries = 0; tries < 2; tries++) {
      vi.mocked(ajax).mockImplementationOnce(async ({ submission }) => {
        if (!(submission instanceof Submission)) return undefined
        sent.push(submission.id)
        submission.send()
        submission.refuse()
        return { state: -1, data: undefined, message: 'no' }
      })
      const saved = save({ url: '/save', button: 'btnSave', data: { qty: 3 }, seenIn })
      await tap('确定')
      await saved
    }
    return sent
  }
  const [change, changedAgain] = await ids()
  expect(changedAgain).not.toBe(change)
  const [addition, addedAgain] = await ids('/list.html')
  expect(addedAgain).toBe(addition)
})

test('a repeat of what was stored is none of the questions that refusals can be', async () => {
  vi.mocked(ajax).mockImplementationOnce(async ({ submission }) => {
    const message = '此次提交已经保存成功，请勿重复提交！'
    if (submission instanceof Submission) submission.refuse(message)
    return { state: -1, data: undefined, message }
  })
  const questions = { '-1': { confirmFlag: 1 } }
  const saved = await save({ url: '/save', button: 'btnSave', data: { qty: 4 }, questions })
  expect(saved).toMatchObject({ state: 0 })
  expect(sent()).toHaveLength(1)
})

test('a page that is somebody else’s by now asks nothing in their name', async () => {
  updateLoginInfo({ staffId: 1 })
  localStorage.setItem('loginInfo', JSON.stringify({ staffId: 2 }))
  const data = vi.fn()
  const saved = save({ url: '/save', button: 'btnSave', data })
  await tap('save.btnStay')
  expect(await saved).toBeUndefined()
  expect(data).not.toHaveBeenCalled()
  updateLoginInfo({ staffId: 2 })
})
