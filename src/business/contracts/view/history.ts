// What has happened to a contract, and through whom.
import { phoneLink } from '#blocks/record'
import type { ContractLog } from '#business/contracts'
import { html, icon, nothing } from '#kit'
import { t } from '#runtime'
import './contractView.css'

/**
 * An entry without a loginName is put down to the system. Otherwise the loginName serves as the
 * phone number behind the nickname.
 */
const entry = ({ createTime, gps, nickname, loginName, note }: ContractLog) =>
  html`<li>
    <p class="muted">
      ${createTime} ${gps ? icon('map-pin', 16) : nothing}
      ${loginName ? html`${nickname} (${phoneLink(loginName)})` : t('showWorkOrderInfo.lblSystemNickName')}
    </p>
    <p>${note}</p>
  </li>`

/**
 * A missing list and an empty one both give nothing, so no card with a bare heading appears.
 */
export const history = (entries?: ContractLog[]) =>
  entries?.length
    ? html`<section class="card">
        <h3>${t('showContractInfo.lblLog')}</h3>
        <ol class="contract-entries">${entries.map(entry)}</ol>
      </section>`
    : nothing
