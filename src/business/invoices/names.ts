// The records of electronic invoices. Their fields bear the short names of the tax platform: what each means says its
// label, which stands under the same name in the texts of the record. The order is that of forms and views.

export const invoiceNames = [
  ...['id', 'dlzh', 'nsrsbh', 'fpSrc', 'chzt', 'sync', 'fjxxmc', 'fplxdm', 'fpzldm', 'fpqqlsh'],
  ...['gfdz', 'gflxdh', 'gfkhh', 'gfzrrbs', 'gfmc', 'gfsh', 'gfyhzh', 'gfxxqr', 'xfdz', 'xfkhh'],
  ...['xflxdh', 'xfmc', 'xfyhzh', 'jbrxm', 'jbrzjhm', 'jrznsrshb', 'jbrzjzldm', 'jbrgj', 'hsbz'],
  ...['zslx', 'tdyslxdm', 'skr', 'fhr', 'zsgfyh', 'zsxfyh', 'zsgfdzdh', 'zsxfdzdh', 'yxdz'],
  ...['sjhm', 'tenantid', 'operatorid', 'fpStatus', 'fpzt', 'fphm', 'pdfUrl', 'odfUrl', 'xmlUrl'],
  ...['state', 'comId', 'createTime', 'createUser', 'updateTime', 'updateUser'],
] as const

/** Of one line of an invoice. */
export const lineNames = [
  ...['id', 'orderId', 'xh', 'dj', 'dw', 'fphxz', 'ggxh', 'je', 'se', 'sl', 'spsl', 'spbm', 'spmc'],
  ...['yhzcbs', 'lslbs', 'zzstsgl', 'state', 'comId'],
  ...['createTime', 'createUser', 'updateTime', 'updateUser'],
] as const

export const redInvoiceNames = [
  ...['id', 'fplxdm', 'fpzldm', 'hzfpxxqrdid', 'ncpsgnsrsbh', 'tdyslxdm'],
  ...['yfphm', 'yfplxdm', 'yzzfpdm', 'yzzfphm'],
] as const

export const buyerNames = [
  ...['id', 'dh', 'gfyx', 'jm', 'khfl', 'wzfl', 'yh', 'zh', 'nsrmc', 'nsrsbh'],
  ...['dataSrc', 'state', 'comId', 'createTime', 'updateTime'],
] as const

export const goodsNames = [
  ...['id', 'dj', 'dw', 'hsdj', 'hsbz', 'splbsm', 'jm', 'tdywlx', 'ggxh', 'lslbs', 'sl', 'spmc'],
  ...['spbm', 'spbmjc', 'yhzcbs', 'zzstsgl', 'kysl', 'mrz'],
  ...['dataSrc', 'state', 'comId', 'createTime', 'updateTime'],
] as const

export const merchantNames = [
  ...['id', 'comName', 'nsrsbh', 'dlsf', 'dlzh', 'dlmm', 'dq', 'xm', 'sjhm', 'grantState'],
  ...['state', 'comId', 'createTime', 'createUser', 'updateTime', 'updateUser'],
] as const
