// What the sandbox's own pages ask of its server, and how they sign a sample user in.
import { md5 } from 'js-md5'

export interface SampleUser {
  loginName: string
  nickname: string
  comName: string
  comType: string
  roles: string[]
  goodFor: string
  /** Id of the person's WeChat account, when there is one. */
  unionid: string
}

export interface SampleUsers {
  /** All sample users share it. */
  password: string
  users: SampleUser[]
}

export interface SmsMessage {
  mobile: string
  text: string
  time: string
}

async function load<T>(path: string, method = 'GET'): Promise<T> {
  const answer = await fetch(path, { method })
  if (!answer.ok) throw new Error(`${path}: ${answer.status}`)
  return answer.json()
}

export const sampleUsers = (): Promise<SampleUsers> => load('/sandbox/users')
export const smsMessages = (): Promise<SmsMessage[]> => load('/sandbox/sms')
export const beginAfresh = (): Promise<unknown> => load('/sandbox/reset', 'POST')

/** Leaves this origin's storage as the login screen does, for a user who comes to an empty device. */
export async function signIn(loginName: string): Promise<void> {
  const { password } = await sampleUsers()
  const query = new URLSearchParams({ loginName, pwd: md5(password) })
  const { state, message, staffInfo, ...answer } = await load<Record<string, unknown>>(
    `/ajax/checkLogin?${query}`,
  )
  if (Number(state) !== 0) throw new Error(String(message))
  localStorage.clear()
  sessionStorage.clear()
  localStorage.setItem('loginInfo', JSON.stringify({ ...answer, ...(staffInfo as object) }))
}

/** The ways to open the client. */
export type Way = 'handheld' | 'browser' | 'wechat'

const hosts = { handheld: 'handheld.localhost', browser: 'localhost', wechat: 'wechat.localhost' }

/**
 * The address of a page in one of the ways. Each way has a host name of its own that leads to this machine,
 * so that each keeps its own storage and cookies, as separate devices would.
 */
export function addressIn(way: Way, path: string): string {
  const here = /(^|\.)localhost$|^127\.|^\[::1\]$/.test(location.hostname)
  return here ? `${location.protocol}//${hosts[way]}:${location.port}${path}` : path
}
