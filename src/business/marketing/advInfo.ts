/** A text message to many numbers, or a post with pictures. Its review and sending happen on the server. */
export interface AdvInfo {
  id: number
  /** 0 text messages, 1 a post. */
  advType: 0 | 1
  /** The channels of a post: 0 Toutiao, 1 Douyin, 2 WeChat Moments; joined by commas. */
  sendMedia: string
  title: string
  /** The district that it is meant for. */
  areaId: string
  /** Names of its province, city and district as one text. */
  orgInfo: string
  content: string
  /** 0 numbers that the platform supplies, 1 those of `mobileList`. */
  sendType: 0 | 1
  mobileList: string
  /** How many of the platform's numbers get it. */
  sendCount: number
  imgUrl: string
  sendTime: string
  // What the server adds.
  /** The stored pictures. */
  advAttatch: string
  advTypeName: string
  advMediaName: string
  areaName: string
  checkState: string
}
