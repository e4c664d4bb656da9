// The camera looking for a code.
export { scan } from './scanner'
