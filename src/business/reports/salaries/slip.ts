// The slip of one member of the staff is sent, and can be taken back.
import { asSeen, loadAgain } from '#blocks/decision'
import { type IsAsSeen, isCode, t } from '#runtime'
import type { SalaryDetail } from './salary'

/** What somebody earned stays as it was worked out, but a colleague may have sent the slip, or taken it back. */
export const slipAsSeen = (
  slip: () => SalaryDetail,
  { query, show }: { query: object; show: () => unknown },
): IsAsSeen =>
  asSeen<SalaryDetail>(
    () => [slip()],
    ({ nickname, sendState }) => {
      const state = isCode(sendState, 0) ? 'txtSendState0' : 'txtSendState1'
      return {
        name: nickname,
        content: [],
        progress: [[t('decision.lblState'), t(`showReportCustomer.${state}`)]],
      }
    },
    () =>
      loadAgain<SalaryDetail, SalaryDetail>(
        '/report/rptSalaryInfo/ajax/loadSalaryDetail',
        query,
        ({ data }) => ({ now: data, end: show }),
        show,
      ),
  )
