// Sharing from the installed app to a messenger that is installed beside it.

export interface ShareCard {
  type: 'web'
  url: string
  title: string
  content: string
  /** Address of the small picture. */
  thumbnail?: string
  /** A chat, or the timeline that all friends see. */
  scene: 'WXSceneSession' | 'WXSceneTimeline'
}

export interface ShareService {
  /** "weixin" is WeChat. */
  readonly id: string
  readonly description: string
  readonly authenticated: boolean
  authorize(): Promise<void>
  send(card: ShareCard): Promise<void>
}

export interface AppShare {
  services(): Promise<ShareService[]>
}
