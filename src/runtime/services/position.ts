// Where the device is: WeChat tells it in its browser, elsewhere the installed app. An ordinary browser isn't asked: it would
// ask its user on each screen.
import { appRuntime, askWeixin, currentPosition, type Position, positionText } from '#host'
import { isWeiXin } from '#runtime'
import { initWeixin } from './weixin'

/** Hands over the position once it is known; an ordinary browser's at once, which is empty. */
export async function tellPosition(
  tell: (position: Partial<Position>) => void = () => {},
): Promise<void> {
  if (isWeiXin()) {
    const position = await weixinPosition()
    if (!position) return
    const field = document.getElementById('gps') as HTMLInputElement | null
    if (field) field.value = positionText(position)
    tell(position)
  } else if (appRuntime()) currentPosition().then(tell, () => {})
  else tell({})
}

async function weixinPosition(): Promise<Position | undefined> {
  const weixin = await initWeixin()
  return weixin && askWeixin<Position>(weixin.getLocation, { type: 'wgs84' }).catch(() => undefined)
}

/** Hands over where the device is as "longitude,latitude", if that can be known. */
export const findPosition = (tell: (gps: string) => void): Promise<void> =>
  tellPosition(({ longitude, latitude }) => {
    if (longitude && latitude) tell(positionText({ longitude, latitude }))
  })
