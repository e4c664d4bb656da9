// Signing in to the installed app with the account of another app.

export interface SignInService {
  /** "weixin" is WeChat. */
  readonly id: string
  /** Whether an earlier `login` still holds. */
  readonly authorized: boolean
  readonly userInfo: { unionid: string } | undefined
  authorize(options: { scope: string; state: string }): Promise<void>
  login(): Promise<void>
}

export interface AppSignIn {
  services(): Promise<SignInService[]>
}
