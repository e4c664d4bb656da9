// Changes a customer's product, with prices that are valid from a month on.
import { RecordForm } from '#blocks/recordScreen'
import type { ProductInfo } from '#business/products'
import { customerProductFields } from '#business/products/forms'
import { format, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    let now = Date.now()
    const fields = customerProductFields((time) => {
      now = time
    })
    const form: RecordForm<ProductInfo> = new RecordForm({
      fields,
      load: '/washing/productInfo/ajax/loadProductInfo',
      save: '/washing/productInfo/ajax/updateProductInfo',
      // Answers may add a time.
      take: ({ data }) => ({ ...data, aviliableDate: data.aviliableDate?.slice(0, 7) }),
      check: ({ aviliableDate }) =>
        aviliableDate && aviliableDate < format(new Date(now), 'yyyy-MM')
          ? t('addProductInfo.msgMonthPassed')
          : undefined,
      more: () => ({
        aviliableDate: form.values.aviliableDate && `${form.values.aviliableDate}-01`,
      }),
    })
  },
})
