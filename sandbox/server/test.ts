// /test/…: what the screens that try devices send.
import { type Calls, ok, refuse } from './call'

export const test: Calls = {
  '/test/testA100ChipCode': ({ params }) =>
    params.text('chipIds') ? ok() : refuse('没有标签数据！'),
}
