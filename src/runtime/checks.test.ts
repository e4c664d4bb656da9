/*
 * Feeds small pieces of markup and single values to the form check and compares the messages,
 * marks and answers that come back. Rules are read from attributes, so a case is mostly one line
 * of markup with the messages it should give. The fields must stand in the document and be laid
 * out, because the check passes over those that take up no room, hidden inputs excepted. Identity
 * and registration numbers are tested directly, without a form.
 */
import { expect, test } from 'vitest'
import { checkForm, getLabel, isBusinessNo, isEmail, isIdNo, isMobile } from './checks'
import { watchNumbers } from './typedNumber'
import { format } from './values'

const check = (markup: string) => {
  document.body.innerHTML = `<form id="formData">${markup}</form>`
  return checkForm('#formData')
}

// Without a label the message speaks of 输入框. An empty field has length 0, so it also breaks a
// minimum length of 5; as a number it is NaN, which is never below a bound, so only the first
// message comes. 12abc is read as 12 and lies within 10 to 12. Two empty fields with the same
// label give one message, since equal ones are merged.
test.each([
  ['<input require value=" ">', ['输入框不能为空']],
  ['<input require min="5">', ['输入框不能为空', '输入框长度不能小于5']],
  ['<input require dataType="int" min="1">', ['输入框不能为空']],
  ['<input dataType="int" min="1" value="0">', ['输入框数字不能小于1']],
  ['<input dataType="int" min="0.01" value="-5">', ['输入框数字不能小于0.01']],
  ['<input dataType="int" max="10" value="10.5">', ['输入框超出最大数值10']],
  ['<input dataType="int" min="10" max="12" value="12abc">', []],
  ['<input min="0" max="3" value="abcd">', ['输入框超出长度3']],
  ['<div><input require></div><div><input require></div>', ['输入框不能为空']],
  ['<div hidden><input require></div>', []],
  [
    '<div class="row"><label>照片</label><div><input type="hidden" require></div></div>',
    ['照片不能为空'],
  ],
  ['<label><input type="checkbox" require value="1"> 同意条款</label>', ['同意条款不能为空']],
  ['<label><input type="checkbox" require value="1" checked> 同意条款</label>', []],
  [
    '<input type="radio" name="a" require value="1"><input type="radio" name="a" value="2" checked>',
    [],
  ],
  ['<label>* 手机号：</label><input require validateType="mobile">', ['手机号不能为空']],
  [
    '<label>* 手机号：</label><input validateType="Mobile" value="12345">',
    ['手机号不是手机号格式'],
  ],
  ['<label>证件</label><input validateType="idNo" value="1">', ['证件不正确：身份证号码不正确']],
  ['<label>邮箱</label><input validateType="email" value="a@b">', ['邮箱不正确']],
  ['<label>税号</label><input validateType="businessno" value="1">', ['税号不正确']],
  ['<label>件数</label><input validateType="count" value="1.5">', ['件数应为整数']],
  ['<label>件数</label><input validateType="count" value="0">', []],
  ['<label>价格</label><input validateType="amount" value="-1">', ['价格应为金额，最多两位小数']],
  ['<label>价格</label><input validateType="amount" value="0.05">', []],
])('%s gives %j', (markup, messages) => {
  expect(check(markup)).toEqual({ state: !messages.length, msg: messages })
})

test('a price with parts of a cent is wrong only where somebody has typed it', () => {
  watchNumbers()
  const price = '<input inputmode="decimal" validateType="amount" value="12.3456">'
  // Four decimals pass here because nothing has marked this value as typed; an amount that wasn't
  // typed only has to be a decimal number.
  expect(check(price).state).toBe(true)
  const field = document.querySelector('input')!
  field.value = '12.345'
  // The event is what makes the value count as typed. Setting it by script alone, as further down,
  // leaves the old mark, which no longer matches.
  field.dispatchEvent(new Event('input'))
  expect(checkForm('#formData').state).toBe(false)
  // Another product is chosen.
  field.value = '0.125'
  expect(checkForm('#formData').state).toBe(true)
})

test('the mark of a wrong field stays until all fields beside it are right', () => {
  // Both fields share the paragraph as the place of their mark. The second one is right, and must
  // not take off what the first has put there.
  check('<p><input require><input value="1"></p>')
  const [first, parent] = [document.querySelector('input')!, document.querySelector('p')!]
  expect(parent.className).toBe('has-error')
  first.value = 'x'
  checkForm(document.body)
  expect(parent.className).toBe('')
})

test.each([
  '<label>名称</label><input>',
  '<label class="row"><span>名称</span><input><span>件</span></label>',
  '<label class="row"><span>数量</span><input id="other"></label><label class="row"><span>名称</span><select><option>一</option></select></label>',
  '<div class="row"><span>名称</span><div><input></div></div>',
  '<div class="field"><label>名称 ()</label><div><div><textarea>x</textarea></div></div></div>',
  '<div><p></p><input><label>名\u3000称:</label></div>',
  '<label>名称</label><div role="dict"><select></select></div>',
  '<label>名称</label><span role="radiogroup"><label><input type="radio">是</label></span>',
  '<label>名称</label><span role="group"><input type="hidden"><label><input type="checkbox">是</label></span>',
])('finds the label in %s', (markup) => {
  document.body.innerHTML = markup
  // Fields with an id are left out, so in the case with two rows the select is examined. Choices
  // in a group get the label of the group, not their own 是.
  expect(getLabel(document.querySelector('input:not([id]), select, textarea')!)).toBe('名称')
})

/**
 * Reckoned from the current time, so that this birth date lies in the future whenever the test
 * runs.
 */
const tomorrow = format(new Date(Date.now() + 86_400_000), 'yyyyMMdd')

// For the first number the weighted digits add up to 167, which leaves 2 when divided by 11, and
// place 2 of the check characters is X. 31 April rolls over to 1 May, so the day no longer
// matches. The birth date is tested before the check digit.
test.each([
  ['11010519491231002X', '校验通过'],
  ['11010519491231002x', '校验通过'],
  ['110105194912310021', '身份证校验码不正确'],
  ['110105199004310027', '出生日期不合规'],
  [`110105${tomorrow}0027`, '出生日期不合规'],
  ['990105194912310021', '身份证号码不正确'],
  ['110105491231002', '身份证号码不正确'],
])('identity number %s: %s', (number, msg) => {
  expect(isIdNo(number)).toEqual({ status: msg === '校验通过' ? 1 : 0, msg })
})

// In the 18-character code, M000100Y weighs 139, which leaves 7 by 11 and calls for a 4 in place
// 17. The whole then leaves 28 by 31, so the last character is 3. The ending 44 breaks only the
// last check, while 56 fits it and fails the one before.
test.each([
  [isMobile, ' 13800138000 ', true],
  [isMobile, '12800138000', false],
  [isMobile, undefined, false],
  [isEmail, 'front-desk@hotel.example.com', true],
  [isEmail, 'li.ming@hotel.com', true],
  [isEmail, 'li..ming@hotel.com', false],
  [isEmail, 'a@b', false],
  [isBusinessNo, '110108000000016', true],
  [isBusinessNo, '110108000000017', false],
  [isBusinessNo, '91350100M000100Y43', true],
  [isBusinessNo, '91350100m000100y43', true],
  [isBusinessNo, '91350100M000100Y44', false],
  [isBusinessNo, '91350100M000100Y56', false],
  [isBusinessNo, '9135010', false],
])('%o of %s is %s', (is, text, answer) => {
  expect(is(text)).toBe(answer)
})
