/*
 * Locks and frees buttons standing in the page, named by id or given as elements, and reads the
 * outcome from their properties and text.
 */
import { expect, test } from 'vitest'
import { html, render } from '#kit'
import { disableButton, enableButton, isButtonEnabled } from './buttons'

test('a locked button refuses presses until it is free again, and then looks as before', () => {
  document.body.innerHTML = `
    <button id="btnSave"><svg></svg> 保存</button>
    <button id="btnCode">获取验证码</button>
    <input id="btnSend" type="button" value="发送">`
  const [save, code] = [...document.querySelectorAll('button')]
  const send = document.querySelector('input')!
  for (const button of ['btnSave', '#btnCode', send]) {
    expect(isButtonEnabled(button)).toBe(true)
    disableButton(button)
    expect(isButtonEnabled(button)).toBe(false)
  }
  expect(save!.disabled).toBe(true)
  code!.textContent = '60 秒'
  send.value = '发送中'
  // The button is locked already, so this call returns early; otherwise it would store 60 秒 as the
  // text to put back.
  disableButton(code!)
  for (const button of [save!, 'btnCode', '#btnSend']) enableButton(button)
  expect(isButtonEnabled('btnSave')).toBe(true)
  expect(save!.disabled).toBe(false)
  expect(save!.querySelector('svg')).not.toBeNull()
  expect([code!.textContent, send.value]).toEqual(['获取验证码', '发送'])
})

test('a drawn button whose text changed while it was locked can be drawn again', () => {
  const draw = (count: number) =>
    render(html`<button id="btnDrawn">${count} 件</button>`, document.body)
  document.body.textContent = ''
  draw(1)
  disableButton('btnDrawn')
  draw(2)
  // The stored text is still 1 件, but the template's comment nodes keep it from being written
  // back. Writing it would remove the nodes that the next drawing fills.
  enableButton('btnDrawn')
  draw(3)
  expect(document.getElementById('btnDrawn')!.textContent).toBe('3 件')
})
