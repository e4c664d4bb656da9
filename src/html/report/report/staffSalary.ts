// What the user has earned in a period.
import { dateRangeRow } from '#blocks/form'
import { figures } from '#blocks/record'
import { addToTitleBar, html, render, showProgress } from '#kit'
import { initWindowReady, json2parameter, load, money, t, toJSON } from '#runtime'

const text = (key: string) => t(`staffSalary.${key}`)

initWindowReady({
  plusReady() {
    const form = document.querySelector('form')!
    // Answers are drawn into a box of their own after the form, so that drawing one leaves the
    // date fields and what was typed there untouched.
    const result = document.createElement('div')
    form.after(result)

    // Runs on the query button; opening the page loads nothing by itself. If no answer comes, the
    // earlier result stays in place.
    async function show() {
      // The fields are read once, before the wait. The heading, the total and the link to the days
      // all use this reading, so they cover the same period even when the fields are changed while
      // the answer is on its way. Either date may be empty, and with both empty the heading says
      // so in words.
      const { startDate = '', endDate = '' }: Record<string, string> = toJSON(form)
      const asked = { startDate, endDate }
      const loaded = load('/report/ajax/loadStaffSalary', asked)
      const answer = await showProgress(loaded, t('common.txtLoading'))
      if (!answer) return
      // The fields above may say something else by now.
      const period = startDate || endDate ? `${startDate} – ${endDate}` : text('txtAnyDay')
      render(
        html`<section class="card">
            <h3>${period}</h3>
            ${figures([{ label: text('lblTotal'), value: money(answer.data), id: 'total' }])}
          </section>
          <button
            type="button"
            class="btn btn-wide"
            url="/html/report/report/staffSalaryDetail.html?${json2parameter(asked)}"
          >${text('btnDays')}</button>`,
        result,
      )
    }

    render(
      html`<section class="card">${dateRangeRow()}</section>
        <button type="button" class="btn btn-primary btn-wide" id="btnQuery" @click=${show}>
          ${t('common.btnQuery')}
        </button>`,
      form,
    )
    addToTitleBar(
      html`<button type="button" url="/html/report/reportSalaryInfo/listStaffSalary.html">
        ${text('btnList')}
      </button>`,
    )
  },
})
