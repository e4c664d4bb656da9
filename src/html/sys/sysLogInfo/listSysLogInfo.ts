// Who has changed what.
import { choiceRow, dateRangeRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { SysLogInfo } from '#business/platform'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * Builds the list of logged changes, fifteen to a page, which can be searched by module, note and
 * time. A row has the note as its heading, with the person and the time below. Rows lead nowhere
 * and have no actions.
 */
const text = (key: string) => t(`sysLogInfo.${key}`)

/**
 * Each name is both the value sent and the end of its text's key: staffInfo is labelled by
 * module.staffInfo. A further module therefore needs a text as well.
 */
const modules = 'productInfo staffInfo company contractInfo order productChipInfo report'.split(' ')

initWindowReady({
  plusReady() {
    new ListScreen<SysLogInfo>({
      url: '/sys/sysLogInfo/ajax/loadSysLogInfoList',
      pageSize: 15,
      queryTitle: text('dlgTitle'),
      query: html`${choiceRow({
        name: 'module',
        label: text('lblModule'),
        all: t('common.txtAll'),
        choices: modules.map((value) => ({ value, text: text(`module.${value}`) })),
      })}
        ${textRow({ name: 'note', label: text('lblNote') })}
        ${dateRangeRow({ label: text('lblTime') })}`,
      row: ({ note, nickname, createTime }) =>
        html`<div>
          <h3>${note}</h3>
          ${factLines([
            [text('lblStaff'), nickname],
            [text('lblTime'), createTime],
          ])}
        </div>`,
    })
  },
})
