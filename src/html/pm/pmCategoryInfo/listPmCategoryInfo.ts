// The kinds of questions that projects have.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { PmCategoryInfo } from '#business/questions'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

/**
 * Adds the prefix of this screen's texts: lblName becomes pmCategoryInfo.lblName.
 */
const text = (key: string) => t(`pmCategoryInfo.${key}`)

initWindowReady({
  plusReady() {
    new ListScreen<PmCategoryInfo>({
      url: '/pm/pmCategoryInfo/loadPmCategoryInfoList',
      queryTitle: text('dlgQuery'),
      query: html`${textRow({ name: 'catName', label: text('lblName') })}
        ${textRow({ name: 'pmId', label: text('lblProject') })}
        ${textRow({ name: 'sort', label: text('lblSort') })}`,
      // The project is shown by its number, since the row uses only pmId for it.
      row: (record) =>
        html`<div>
          <h3>${record.catName}</h3>
          ${factLines([
            [text('lblAbout'), record.description],
            [text('lblProject'), record.pmId],
            [text('lblSort'), record.sort],
          ])}
        </div>`,
      // The number travels in the address: a kind with the number 5 opens with id=5.
      open: ({ id }) => `/html/pm/pmCategoryInfo/showPmCategoryInfo.html?id=${id}`,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/pm/pmCategoryInfo/editPmCategoryInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/pm/pmCategoryInfo/updateState',
        // The call takes a list of numbers, so even a single one is wrapped: 5 is sent as [5].
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
