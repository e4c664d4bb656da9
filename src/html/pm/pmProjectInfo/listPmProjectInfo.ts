// The projects about which questions are asked.
import { pickerRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import { OF_PLATFORM, type PmProjectInfo } from '#business/questions'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'
import { pmStaffComId } from '#settings'

/**
 * Keeps the keys below short: lblName stands for pmProjectInfo.lblName.
 */
const text = (key: string) => t(`pmProjectInfo.${key}`)

initWindowReady({
  plusReady() {
    // Two different companies are involved: the projects are requested for OF_PLATFORM, while the
    // manager in the query is picked from the staff of pmStaffComId.
    new ListScreen<PmProjectInfo>({
      url: '/pm/pmProjectInfo/loadPmProjectInfoList',
      params: { comId: OF_PLATFORM },
      queryTitle: text('dlgQuery'),
      query: html`${textRow({ name: 'projectName', label: text('lblName') })}
        ${pickerRow({
          kind: 'staff',
          key: 'projectManagerStaffId',
          name: 'projectManagerStaffName',
          label: text('lblManager'),
          params: { comId: pmStaffComId },
        })}
        ${textRow({ name: 'projectState', label: text('lblState') })}`,
      // If the manager's name is missing or empty, the staff number stands in for it, so the line
      // still tells who it is.
      row: (record) =>
        html`<div>
          <h3>${record.projectName}</h3>
          ${factLines([
            [text('lblAbout'), record.description],
            [text('lblManager'), record.projectManagerStaffName || record.projectManagerStaffId],
            [text('lblState'), record.projectState],
          ])}
        </div>`,
      // Reading and editing get only the number in the address, and those pages load the record
      // themselves.
      open: ({ id }) => `/html/pm/pmProjectInfo/showPmProjectInfo.html?id=${id}`,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/pm/pmProjectInfo/editPmProjectInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/pm/pmProjectInfo/updateState',
        // Sent as a list with one number, so 8 becomes [8].
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
