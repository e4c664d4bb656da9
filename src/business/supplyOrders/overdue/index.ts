// What a buyer hasn't paid one maker in time.
export { overdueView } from './overdueView'
