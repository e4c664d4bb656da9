// The older form of one's own profile.
import { put } from '#blocks/form'
import { goHomeAfter } from '#business/account'
import { pickDate } from '#kit'
import {
  type Answer,
  askBeforeLoss,
  byId,
  fillFormData,
  getLabel,
  initWindowReady,
  renderLoginInfo,
  save,
  toJSON,
} from '#runtime'
import { initUploader } from '#runtime/services'

const form = byId<HTMLFormElement>('formData')

initWindowReady({ plusReady })

function plusReady(): void {
  renderLoginInfo(({ nickname, sex }) => fillFormData({ nickName: nickname, sex: sex ?? 0 }, form))
  askBeforeLoss(form)
  initUploader({
    picker: 'btnLogo',
    server: '/member/updateLogo',
    callback: (url) => {
      document.querySelector<HTMLImageElement>('.portrait img')!.src = url
    },
  })
  const birthday = byId<HTMLInputElement>('birthday')
  birthday.onclick = async () => {
    const day = await pickDate({
      title: getLabel(birthday),
      value: birthday.value,
      min: '1955-01-01',
    })
    if (day) put('birthday', day)
  }
  form.onsubmit = update
}

async function update(): Promise<void> {
  const answer = await save({
    url: '/member/updateMemberInfo',
    button: '#btnSave',
    form,
    data: entered,
    questions: {},
    keepLocked: true,
    success: translate,
  })
  if (answer) goHomeAfter(answer)
}

/** What the server has of the others isn't shown here: an empty field mustn't wipe it out. */
function entered(): Record<string, string> {
  const { nickName = '', ...others } = toJSON<Record<string, string>>(form)
  return { nickName, ...Object.fromEntries(Object.entries(others).filter(([, value]) => value)) }
}

/** This call has its own words for how it went. */
function translate(answer: Answer): void {
  if (!('msg' in answer)) return
  answer.state = String(answer.state) === 'true' ? 0 : -1
  answer.message = answer.msg
}
