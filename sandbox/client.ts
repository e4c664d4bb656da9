// What the sandbox's own pages ask of its server, and how they sign a sample user in.
import { md5 } from 'js-md5'

export interface SampleUser {
  loginName: string
  nickname: string
  comName: string
  comType: string
  roles: string[]
  goodFor: { zh: string; en: string }
  /** The person's WeChat account, as the official account and the app know it; empty without one. */
  openId: string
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

/** Linen that lies in one place, sorted by kind. */
export interface LinenPile {
  title: string
  kinds: { productName: string; chipCodes: string[] }[]
}

/** What WeChat shows a payer. */
export interface CounterBill {
  title: string
  receiveComName: string
  amount: number
}

/** Why WeChat takes no money for it; empty once it has. */
export interface CounterAnswer {
  message: string
}

async function load<T>(path: string, method = 'GET'): Promise<T> {
  const answer = await fetch(path, { method })
  if (!answer.ok) throw new Error(`${path}: ${answer.status}`)
  return answer.json()
}

export const sampleUsers = (): Promise<SampleUsers> => load('/sandbox/users')
export const smsMessages = (): Promise<SmsMessage[]> => load('/sandbox/sms')
export const linenPiles = (): Promise<LinenPile[]> => load('/sandbox/linen')
export const counterBill = (prepayId: string): Promise<CounterBill> =>
  load(`/sandbox/counter/${prepayId}`)
export const payAtCounter = (prepayId: string): Promise<CounterAnswer> =>
  load(`/sandbox/counter/${prepayId}`, 'POST')
export const beginAfresh = (): Promise<unknown> => load('/sandbox/reset', 'POST')

function forgetUser(): void {
  localStorage.clear()
  sessionStorage.clear()
  document.cookie = 'loginInfo=; path=/; max-age=0'
}

/** Signs a sample user in as the login screen does on a device that holds nothing yet. */
export async function signIn(loginName: string): Promise<void> {
  forgetUser()
  const { password } = await sampleUsers()
  const query = new URLSearchParams({ loginName, pwd: md5(password) })
  const { state, message, staffInfo, ...answer } = await load<Record<string, unknown>>(
    `/ajax/checkLogin?${query}`,
  )
  if (Number(state) !== 0) throw new Error(String(message))
  localStorage.setItem('loginInfo', JSON.stringify({ ...answer, ...(staffInfo as object) }))
}

/** Makes a person the user of the simulated WeChat, which then signs in by itself; nobody: it asks who it is. */
export function useWechatOf(openId: string): void {
  forgetUser()
  document.cookie = `sandbox-wechat=${openId}; path=/`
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
