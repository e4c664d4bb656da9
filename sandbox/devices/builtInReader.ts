// The reader built into the handheld, as the app's native part offers it to the pages by names.
import type { NativeMethod } from '../handheld/bridge'
import type { Pile } from './linen'

/**
 * At 40 ticks a second with up to 8 tags each, a pile of 8 or more gives 320 reports a second.
 */
const EVERY = 25
const TAGS_AT_A_TIME = 8

const done = { code: '0', msg: '' }

export function builtInReader(pile: Pile): Record<string, NativeMethod> {
  let reading: ReturnType<typeof setInterval> | undefined
  let power = '26'
  let next = 0
  return {
    'reader.init': (_, page) => {
      // A read that still runs ends here; the page hears onInit 400 ms after the call has
      // returned.
      clearInterval(reading)
      setTimeout(() => page('onInit', done), 400)
      return done
    },
    'reader.startRead': (_, page) => {
      clearInterval(reading)
      reading = setInterval(() => {
        const { codes } = pile
        for (let i = 0; i < Math.min(TAGS_AT_A_TIME, codes.length); i++) {
          // The place in the pile is kept between ticks and over a stop: with 10 codes the first
          // tick reports 0 to 7, the next 8, 9 and 0 to 5. An empty pile never gets here.
          page('onReadTag', { data: codes[next++ % codes.length]!.toLowerCase() })
        }
      }, EVERY)
      return done
    },
    'reader.stopRead': (_, page) => {
      clearInterval(reading)
      // Deferred, so the answer to the call reaches the page before the event does.
      setTimeout(() => page('onStop', done))
      return done
    },
    'reader.clear': (_, page) => {
      setTimeout(() => page('onClearTag', done))
      return done
    },
    'reader.close': (_, page) => {
      clearInterval(reading)
      page('onClose', done)
      return done
    },
    'reader.getVersion': () => JSON.stringify({ versionName: '1.0.0' }),
    'reader.readPower': () => JSON.stringify({ power }),
    'reader.setPower': (wanted) => {
      power = String(wanted)
      return '0'
    },
  }
}
