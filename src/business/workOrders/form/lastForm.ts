import { updateLoginInfo } from '#runtime'

/** The collect entry leads washing staff to the form that they used last. */
export const rememberForm = (form: 'addWorkOrderInfo' | 'addWorkOrderInfoByBle'): void => {
  updateLoginInfo({ defAddWorkOrderUrl: `/html/washing/workOrderInfo/${form}` })
}
