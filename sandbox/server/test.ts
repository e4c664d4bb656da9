// /test/…: what the screens that try devices send, and the record of the development pages.
import { now } from '../world/calendar'
import { type Calls, ok, refuse } from './call'

export const test: Calls = {
  '/test/testA100ChipCode': ({ params }) =>
    params.text('chipIds') ? ok() : refuse('没有标签数据！'),

  '/test/loadSampleRecord': ({ site }) => ok({ ...site.sampleRecord, id: 1 }),
  '/test/saveSampleRecord': ({ site, params }) => {
    site.sampleRecord = { createTime: now(), ...params.texts() }
    return ok()
  },
}
