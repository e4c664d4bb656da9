// Who there is in the sample world: the companies, their terms with each other, and the people in them.
// Every name, address and number is invented.
import { createHash } from 'node:crypto'
import type {
  ComBusinessUnit,
  ComCustomerGroup,
  CompanyInfo,
  CusRef,
  StaffCusRef,
} from '#business/companies'
import type { ContractRegUser } from '#business/contracts'
import type { DeptInfo } from '#business/staff'
import type { ComType, RecordState } from '#runtime'
import { type Calendar, now } from './calendar'
import type { Chance } from './chance'
import { initial } from './letters'
import { type Member, newDept, newMember, type OwnRole } from './staff'
import { Table } from './table'

/** All sample users sign in with it. */
export const samplePassword = 'linen2024'

/** Passwords travel and are kept as their digest. */
export const digest = (password: string) => createHash('md5').update(password).digest('hex')

/** In the languages that the sandbox speaks. */
interface GoodFor {
  zh: string
  en: string
}

/** A person's account. What a company knows of the person stands in its `members`. */
export interface Person {
  staffId: number
  /** Mobile number; empty for a person known by WeChat only. */
  loginName: string
  /**
   * An MD5 digest in hex, as `digest` makes it; makePeople leaves it empty for an account without
   * a mobile number.
   */
  pwd: string
  nickname: string
  sex: 0 | 1
  headimgurl: string
  openId: string
  unionid: string
  /** The company that the person works in at the moment; 0 for none. */
  comId: number
  /** 1 for administrators of the platform. */
  superStaff: 0 | 1
  /** 1 for those of them who may clear what a company has. */
  superStaffMax: 0 | 1
  state: RecordState
  /** Pinned to the top of this person's lists. */
  topStaff: number[]
  topCustomers: number[]
  /** What the account is worth trying for; only the sample users have it. */
  goodFor?: GoodFor
}

/** Terms end for one company, while others go on working with the customer. */
export type Terms = CusRef & { state: RecordState }

/** Those around whom the rest of the sample world is built. */
interface Cast {
  laundry: CompanyInfo
  maker: CompanyInfo
  /** A hotel that pays each work order online. */
  payer: CompanyInfo
  /** A hotel with departments, billed monthly. */
  large: CompanyInfo
  /** A hotel that has paid in advance. */
  prepaid: CompanyInfo
  /** A guesthouse whose linen has no chips. */
  guesthouse: CompanyInfo
  manager: Person
  storekeeper: Person
  drivers: [Person, Person]
}

export interface People {
  cast: Cast
  /** Companies at the platform for signing contracts. */
  contractRegUsers: Table<ContractRegUser, 'comId'>
  /**
   * Washing companies ('01'), their customers ('02') and linen makers ('03') share this table,
   * told apart by comType; the platform's own company is a '01' too.
   */
  companies: Table<CompanyInfo, 'comId'>
  /**
   * A customer can have terms with several companies, so a row is found by both ids, as termsOf
   * does, not by cusComId alone.
   */
  cusRefs: Table<Terms, 'refId'>
  /** Who looks after which customers. */
  staffCusRefs: StaffCusRef[]
  customerGroups: Table<ComCustomerGroup, 'id'>
  businessUnits: Table<ComBusinessUnit, 'id'>
  depts: Table<DeptInfo, 'deptId'>
  /** Companies whose customers a parent company sees as well. */
  subsidiaries: Table<{ id: number; parentId: number; comId: number }, 'id'>
  people: Table<Person, 'staffId'>
  /**
   * One row for each company that a person belongs to: somebody who works for two has one account
   * and two members, each with its own roles and departments.
   */
  members: Table<Member, 'id'>
}

/** A company with everything that a registration leaves open. */
export function newCompany(
  given: Pick<CompanyInfo, 'comName' | 'comType'> & Partial<CompanyInfo>,
): Omit<CompanyInfo, 'comId'> {
  // `given` is spread last and so wins over these defaults. checkState stays 0 unless it is
  // passed, as makePeople does with 1. validateCode comes from the name: the first eight hex
  // digits of its digest in capitals, so the same name gives the same code each time.
  return {
    linkName: '',
    tel: '',
    address: '',
    gps: '',
    state: 1,
    checkState: 0,
    validateCode: digest(given.comName).slice(0, 8).toUpperCase(),
    deviceNames: 'A100,UHF',
    workOrderPrintFlag: 0,
    workOutOrderPrintFlag: 0,
    allowInvoice: 0,
    allowFacOrder: 0,
    allowRentOrder: 0,
    allowAutoDeduct: 0,
    otaFlag: 0,
    priceType: 0,
    customerBalanceAlarm: 0,
    pinyin: initial(given.comName),
    createTime: now(),
    ...given,
  }
}

/**
 * An account without login name, password or company, until `given` says otherwise. The two lists
 * are made anew on each call, so that no two people share their pins by default.
 */
export function newPerson(given: Partial<Person>): Omit<Person, 'staffId'> {
  return {
    loginName: '',
    pwd: '',
    nickname: '',
    sex: 0,
    headimgurl: '',
    openId: '',
    unionid: '',
    comId: 0,
    superStaff: 0,
    superStaffMax: 0,
    state: 1,
    topStaff: [],
    topCustomers: [],
    ...given,
  }
}

/** The terms that a new customer begins with. */
export function newTerms(
  given: Pick<CusRef, 'comId' | 'cusComId'> & Partial<CusRef>,
): Omit<Terms, 'refId'> {
  // Some of these decide how paymentOf treats an order. customerType 1 puts it on the month's bill
  // and 2 leaves it to the balance. billWorkOrderType says which orders are paid one by one if the
  // customer pays online: 1 for deliveries, 0 for collections. State 1 keeps the customer in
  // monthlyBills even in a month without a bill.
  return {
    state: 1,
    businessUnitId: 0,
    groupId: 0,
    customerType: 1,
    deductionPayType: 0,
    deductionDayAmount: 0,
    contractAmount: 0,
    balanceAmount: 0,
    monthAmount: 0,
    minBillAmount: 0,
    billWorkOrderType: 1,
    sendProductRatio: 200,
    corpState: 3,
    contractType: 1,
    contractPersonSignFlag: 0,
    creditFlag: 0,
    priceType: 0,
    showInventory: 0,
    allowAutoDeduct: 0,
    allowRoomSale: 0,
    msgState: 0,
    rebateFlag: 0,
    otaFlag: 0,
    ...given,
  }
}

/** The terms between a company and its customer. */
export const termsOf = (
  { cusRefs }: Pick<People, 'cusRefs'>,
  { comId, cusComId }: Pick<CusRef, 'comId' | 'cusComId'>,
): Terms | undefined => cusRefs.find((each) => each.comId === comId && each.cusComId === cusComId)

/**
 * The tables are filled by local helpers that add a row at once, so the order of the calls counts:
 * it decides the createTime of companies, the sort of departments, which company a person starts
 * in and which draws of `chance` a row gets. A company put in the middle shifts these values for
 * those behind it.
 */
export function makePeople(calendar: Calendar, chance: Chance): People {
  const companies = new Table<CompanyInfo, 'comId'>('comId', 101)
  const cusRefs = new Table<Terms, 'refId'>('refId', 3001)
  const customerGroups = new Table<ComCustomerGroup, 'id'>('id', 21)
  const businessUnits = new Table<ComBusinessUnit, 'id'>('id', 41)
  const depts = new Table<DeptInfo, 'deptId'>('deptId', 601)
  const people = new Table<Person, 'staffId'>('staffId', 7001)
  const members = new Table<Member, 'id'>('id', 9001)

  const company = (
    comType: ComType,
    comName: string,
    linkName: string,
    address: string,
    more: Partial<CompanyInfo> = {},
  ) => {
    // Longitude comes first, then latitude, around Hangzhou whatever the address says: a draw of
    // 0.5 for both gives 120.150000,30.266667.
    const gps = `${(119.9 + chance.next() / 2).toFixed(6)},${(30.1 + chance.next() / 3).toFixed(6)}`
    const tel = `1380000${chance.between(5000, 8999)}`
    // The number of companies so far is taken off, so the first gets 600, the second 599 and so
    // on; the company being made isn't in the table yet.
    const createTime = calendar.time(600 - companies.rows.length, '10:05:00')
    const known = { comType, comName, linkName, address, gps, tel, createTime }
    return companies.add(newCompany({ ...known, checkState: 1, ...more }))
  }
  const dept = (
    comId: number,
    deptName: string,
    deptType: DeptInfo['deptType'] = 0,
    opType: DeptInfo['opType'] = 0,
    checkPrice = 0,
  ) => {
    // Numbers departments within their company from 0, and the first one becomes the default. For
    // the main washing company 收洗部 gets sort 0 and defaultFlag 1, 水洗车间 sort 1 and defaultFlag 0;
    // another call put before them would change the default.
    const sort = depts.where((other) => other.comId === comId).length
    const defaultFlag = sort === 0 ? 1 : 0
    return depts.add(newDept({ comId, deptName, deptType, opType, checkPrice, sort, defaultFlag }))
  }
  const person = (
    number: number,
    nickname: string,
    goodFor?: GoodFor,
    more: Partial<Person> = {},
  ) => {
    // `number` is the last four digits of the mobile number; 0 stands for somebody without one,
    // whose loginName and pwd both stay empty.
    const loginName = number ? `1380000${number}` : ''
    // Only the last character decides: a nickname that ends in 静 gives 1, one with 静 further in
    // and none of these at its end gives 0. `more` can set it otherwise.
    const sex = /[燕敏静丽佳怡青雪欣芳雨红娟霞婷]$/.test(nickname) ? 1 : 0
    const headimgurl = `/sandbox/pictures/head?name=${encodeURIComponent(nickname)}`
    const pwd = loginName && digest(samplePassword)
    return people.add(newPerson({ loginName, nickname, sex, headimgurl, pwd, goodFor, ...more }))
  }
  const joins = (who: Person, where: CompanyInfo, roles: OwnRole[], ...inDepts: DeptInfo[]) => {
    // Only the first company that a person joins becomes the current one; later calls just add a
    // membership. Whoever works in two therefore starts in the one joined first.
    who.comId ||= where.comId
    const deptIds = inDepts.map((each) => each.deptId)
    const headOf = roles.includes('ROLE_DEPT_MANAGER') ? deptIds : []
    return members.add(
      newMember({ comId: where.comId, staffId: who.staffId, roles, deptIds, headOf }),
    )
  }

  // The washing company where most of the world plays.
  const laundry = company(
    '01',
    '杭州净澜布草洗涤有限公司',
    '陈国平',
    '浙江省杭州市余杭区仓前街道澜汀路18号',
    {
      workOrderPrintFlag: 1,
      workOutOrderPrintFlag: 1,
      allowInvoice: 1,
      allowFacOrder: 1,
      creditAmount: 80_000,
      creditBalance: 50_000,
      creditUseRate: 60,
      maxInstallmentMonth: 24,
      allowRentOrder: 1,
      allowAutoDeduct: 1,
      otaFlag: 1,
      customerBalanceAlarm: 2000,
      provinceId: '330000',
      cityId: '330100',
      areaId: '330110',
      orgInfo: '浙江省杭州市余杭区',
      businessLicensePic:
        '/sandbox/pictures/paper?title=营业执照&lines=杭州净澜布草洗涤有限公司|布草洗涤与租赁',
      businessLicenseNo: '91330110MA2JLN5X7G',
      bankName: '杭州澜汀银行余杭支行',
      bankAccountName: '杭州净澜布草洗涤有限公司',
      bankAccountNo: '3301040160001234567',
      note: '可申请布草样品',
    },
  )
  const collecting = dept(laundry.comId, '收洗部', 0, 0, 12)
  const washing = dept(laundry.comId, '水洗车间', 0, 1, 18)
  // deptType 1 is what billNote looks for: the fee for a delivery note is handed to this
  // department, and its checkPrice of 15 becomes the workAmount.
  const delivering = dept(laundry.comId, '配送部', 1, 0, 15)
  const selling = dept(laundry.comId, '市场部', 2)

  const owner = person(
    1001,
    '陈国平',
    {
      zh: '公司创建人，能看到全部功能；另有一家子公司可切换',
      en: 'the owner, who sees everything; has a second company to change to',
    },
    {
      openId: 'wx-chenguoping',
      unionid: 'union-chenguoping',
    },
  )
  joins(owner, laundry, ['ROLE_CREATER', 'ROLE_MANAGER'])
  const manager = person(1002, '林晓燕', {
    zh: '管理员：审批工单、客户、价格、报表',
    en: 'manager: approves work orders; customers, prices, reports',
  })
  joins(manager, laundry, ['ROLE_MANAGER'])
  joins(person(1003, '周敏', { zh: '行政管理', en: 'office' }), laundry, ['ROLE_OFFICE'])
  joins(
    person(1004, '何静', {
      zh: '财务员：账单、发票、待支付工单',
      en: 'accountant: bills, invoices, unpaid orders',
    }),
    laundry,
    ['ROLE_FINANCE'],
  )
  const seller = person(1005, '郑凯', {
    zh: '业务员：客户与提成，已开通分销员',
    en: 'sales: customers and commission; is a distributor',
  })
  joins(seller, laundry, ['ROLE_BUSINESS'], selling)
  const storekeeper = person(1006, '吴大海', {
    zh: '入库员：洗净入库、仓库',
    en: 'storekeeper: checks clean linen in; storages',
  })
  joins(storekeeper, laundry, ['ROLE_WAREHOUSING'], washing)
  joins(
    person(1007, '孙丽', { zh: '配货员：配货单', en: 'packer: dispatch orders' }),
    laundry,
    ['ROLE_ORDERPICKER'],
    washing,
  )
  const driver = person(
    1008,
    '赵强',
    {
      zh: '收货员：回收洗涤、领单配送、送达确认',
      en: 'driver: collects, delivers, confirms deliveries',
    },
    {
      openId: 'wx-zhaoqiang',
      unionid: 'union-zhaoqiang',
    },
  )
  joins(driver, laundry, ['ROLE_RECEIVING'], collecting, delivering)
  joins(
    person(1009, '黄建军', {
      zh: '部门主管：本部门的人员与工单',
      en: "department head: the department's people and orders",
    }),
    laundry,
    ['ROLE_DEPT_MANAGER', 'ROLE_RECEIVING'],
    collecting,
  )
  joins(
    person(1010, '许文', {
      zh: '普通员工，没有任何管理权限',
      en: 'an employee without any rights',
    }),
    laundry,
    [],
  )
  const inTwo = person(1011, '马小兵', {
    zh: '在两家洗涤公司任职：切换与退出公司',
    en: 'works for two laundries: changing and leaving companies',
  })
  joins(inTwo, laundry, ['ROLE_RECEIVING'], delivering)
  const stopped = person(
    1012,
    '高志远',
    { zh: '账号已停用：登录会被拒绝', en: 'a stopped account: signing in is refused' },
    { state: 2 },
  )
  // Both the account and the membership are stopped. The assignment counts on members.add
  // returning the stored row and not a copy.
  joins(stopped, laundry, ['ROLE_RECEIVING']).state = 2
  for (const [index, nickname] of [
    '白晓东',
    '蔡红',
    '丁一鸣',
    '范娟',
    '葛文斌',
    '胡永康',
    '贾霞',
    '康志勇',
    '李春生',
    '李婷',
    '毛海涛',
    '倪俊',
    '潘敏',
    '秦岭',
    '任静',
    '石磊',
    '田丽',
    '王长水',
    '谢燕',
    '杨帆',
    '张青',
    '朱立新',
  ].entries()) {
    // Each entry is a whole list of roles, the last one empty, so an employee may end up without
    // any. The 22 of them take the numbers 1101 to 1122, between those above and the hotels' from
    // 2001, and have no goodFor.
    const roles = chance.pick<OwnRole[]>([['ROLE_RECEIVING'], ['ROLE_WAREHOUSING'], []])
    joins(
      person(1101 + index, nickname),
      laundry,
      roles,
      chance.pick([collecting, washing, delivering]),
    )
  }

  // Other washing companies.
  const branch = company('01', '湖州净澜布草洗涤有限公司', '陈国平', '浙江省湖州市吴兴区织澜路66号')
  dept(branch.comId, '收洗部')
  dept(branch.comId, '配送部', 1)
  joins(owner, branch, ['ROLE_CREATER', 'ROLE_MANAGER'])
  const rival = company('01', '绍兴白鹭洗涤服务有限公司', '孟秋生', '浙江省绍兴市柯桥区鹭鸣路9号')
  const rivalDept = dept(rival.comId, '综合部')
  joins(inTwo, rival, ['ROLE_MANAGER'], rivalDept)
  for (const [name, link, address] of [
    ['嘉兴南湖清洗布草有限公司', '庄伟', '浙江省嘉兴市南湖区菱塘路31号'],
    ['宁波海晏洗涤有限公司', '严立', '浙江省宁波市鄞州区晏波路5号'],
    ['苏州净月布草科技有限公司', '陆明', '江苏省苏州市吴中区月桥路27号'],
    ['上海申泽洗涤有限公司', '俞杰', '上海市松江区泽润路188号'],
  ] as const) {
    dept(company('01', name, link, address).comId, '收洗部')
  }

  // Hotels and other customers.
  const units = ['杭州事业部', '湖州事业部'].map((unitName, sort) =>
    businessUnits.add({
      comId: laundry.comId,
      unitName,
      sort,
      description: '',
      createTime: calendar.time(400 - sort, '09:10:00'),
    }),
  )
  // `customer` picks from this list by position, so its order is part of the data: 0 for hotels
  // with stars, 1 for guesthouses and flats, 2 for the rest.
  const groups = ['星级酒店', '民宿公寓', '其他客户'].map((groupName, sort) =>
    customerGroups.add({
      comId: laundry.comId,
      groupName,
      sort,
      description: '',
      createTime: calendar.time(390 - sort, '10:20:00'),
    }),
  )
  const customer = (
    comName: string,
    linkName: string,
    address: string,
    group: number,
    terms: Partial<CusRef> = {},
    owner = laundry,
  ) => {
    // `owner` is a company here and hides the person of the same name outside. The hotel is added
    // first because the terms need its comId.
    const hotel = company('02', comName, linkName, address, { refComId: owner.comId })
    // An address with 湖州 in it goes to the second unit and any other to the first, so `units` must
    // keep its order. `terms` is spread last, so it can replace the minBillAmount, which is drawn
    // all the same.
    cusRefs.add(
      newTerms({
        comId: owner.comId,
        cusComId: hotel.comId,
        businessUnitId: units[address.includes('湖州') ? 1 : 0]!.id,
        groupId: groups[group]!.id,
        minBillAmount: chance.pick([0, 0, 1500, 3000]),
        ...terms,
      }),
    )
    return hotel
  }

  const payer = customer('杭州西溪云舍酒店', '沈佳怡', '浙江省杭州市西湖区云舍路2号', 0, {
    showInventory: 1,
    allowRoomSale: 1,
    otaFlag: 1,
    msgState: 1,
  })
  joins(
    person(
      2001,
      '沈佳怡',
      {
        zh: '酒店的创建人：在线支付工单、账单、报表、仓库；在两家洗涤公司洗布草',
        en: "a hotel's owner: pays orders and bills online, reports, storage; has linen washed by two laundries",
      },
      {
        openId: 'wx-shenjiayi',
        unionid: 'union-shenjiayi',
      },
    ),
    payer,
    ['ROLE_CREATER', 'ROLE_MANAGER'],
  )
  joins(
    person(2002, '叶青', {
      zh: '酒店普通员工：只看工单和投诉',
      en: 'a hotel employee: orders and complaints only',
    }),
    payer,
    [],
  )
  // A second set of terms for the same hotel. They are added directly, since `customer` would make
  // another company. With billWorkOrderType 0 it is the collections that can be paid online here,
  // while the first terms keep 1.
  cusRefs.add(
    newTerms({
      comId: rival.comId,
      cusComId: payer.comId,
      balanceAmount: 800,
      billWorkOrderType: 0,
    }),
  )

  const large = customer('杭州钱江望潮国际大酒店', '韩雪', '浙江省杭州市上城区望潮路101号', 0, {
    billWorkOrderType: 0,
    contractAmount: 120000,
  })
  const rooms = dept(large.comId, '客房部')
  const restaurant = dept(large.comId, '餐饮部')
  dept(large.comId, '康体中心')
  joins(
    person(
      2011,
      '韩雪',
      {
        zh: '有部门的月结酒店的管理员：签收和支付月账单',
        en: 'manager of a hotel with departments: signs and pays monthly statements',
      },
      { openId: 'wx-hanxue', unionid: 'union-hanxue' },
    ),
    large,
    ['ROLE_MANAGER'],
  )
  joins(
    person(2012, '曹明', { zh: '酒店部门主管', en: 'head of a hotel department' }),
    large,
    ['ROLE_DEPT_MANAGER'],
    rooms,
  )
  joins(
    person(2013, '蒋欣', {
      zh: '酒店库管员：查看工单、仓库',
      en: "a hotel's storekeeper: orders, storage",
    }),
    large,
    ['ROLE_WAREHOUSING'],
    rooms,
  )
  joins(
    person(2014, '罗芳', {
      zh: '酒店收货员：签收出库单',
      en: 'receives linen at a hotel: signs delivery notes',
    }),
    large,
    ['ROLE_RECEIVING'],
    restaurant,
  )
  // The number 0 leaves loginName and pwd empty, so openId and unionid are what this account is
  // known by.
  joins(
    person(
      0,
      '宋雨',
      {
        zh: '只用微信登录、还没有绑定手机号',
        en: 'known by WeChat only, without a mobile number yet',
      },
      {
        openId: 'wx-songyu',
        unionid: 'union-songyu',
      },
    ),
    large,
    [],
    restaurant,
  )

  // paymentOf gives billType 0 for customerType 2: its orders don't go on the month's bill but are
  // taken from the balance.
  const prepaid = customer('湖州竹外山房度假酒店', '邓涛', '浙江省湖州市安吉县竹外村8号', 1, {
    customerType: 2,
    contractAmount: 50000,
    balanceAmount: 12860.5,
  })
  joins(
    person(2021, '邓涛', {
      zh: '预充值酒店的创建人：余额、支付工单',
      en: 'owner of a hotel that pays in advance: balance, paying orders',
    }),
    prepaid,
    ['ROLE_CREATER', 'ROLE_MANAGER'],
  )

  // The last number of each entry is a position in `groups`. These customers get no departments or
  // people.
  for (const [name, link, address, group] of [
    ['安吉云溪民宿', '凌云', '浙江省湖州市安吉县云溪路3号', 1],
    ['北高峰精品酒店', '翁琪', '浙江省杭州市西湖区高峰路55号', 0],
    ['东篱公寓', '姜维民', '浙江省杭州市滨江区东篱街12号', 1],
    ['富春桃源度假村', '方远', '浙江省杭州市富阳区桃源路1号', 0],
    ['观澜月子中心', '袁慧', '浙江省杭州市拱墅区观澜路77号', 2],
    ['临平南苑宾馆', '施建国', '浙江省杭州市临平区南苑街40号', 0],
    ['明月湖温泉酒店', '温馨', '浙江省湖州市长兴县明月路6号', 0],
    ['千岛听涛山庄', '程涛', '浙江省杭州市淳安县听涛路16号', 1],
    ['三墩快捷酒店', '童欣', '浙江省杭州市西湖区三墩街98号', 0],
    ['紫金学术交流中心', '梅林', '浙江省杭州市西湖区紫金路200号', 2],
    ['99号公馆', '柳青', '浙江省杭州市上城区清波巷99号', 1],
  ] as const) {
    customer(name, link, address, group)
  }
  const guesthouse = customer('云水谣山居', '夏瑶', '浙江省杭州市余杭区水谣路7号', 1)
  // Has used up what it paid in advance, so that nothing more may be delivered.
  customer('余杭小满民宿', '满仓', '浙江省杭州市余杭区小满路21号', 1, {
    customerType: 2,
    contractAmount: 5000,
  })
  // The empty terms are only there to reach the last parameter: this customer belongs to the
  // branch, so the main washing company has no terms with it.
  customer('太湖渔隐客栈', '鲁平', '浙江省湖州市吴兴区渔隐路5号', 1, {}, branch)

  // The maker of linen, whose customers are washing companies.
  const maker = company('03', '南通恒织纺织品有限公司', '顾海峰', '江苏省南通市通州区恒织路300号')
  dept(maker.comId, '销售部', 2)
  joins(
    person(3001, '顾海峰', {
      zh: '布草厂家的创建人：采购订单、租洗订单、客户',
      en: "a linen maker's owner: supply and rent orders, customers",
    }),
    maker,
    ['ROLE_CREATER', 'ROLE_MANAGER'],
  )
  joins(
    person(3002, '陶红', { zh: '布草厂家的库管员', en: "a linen maker's storekeeper" }),
    maker,
    ['ROLE_WAREHOUSING'],
  )
  // The washing companies exist already, so only the terms are added; `customer` would create a
  // new company for each.
  for (const buyer of [laundry, branch, rival]) {
    cusRefs.add(newTerms({ comId: maker.comId, cusComId: buyer.comId }))
  }

  // Never passed to `joins`, so comId stays 0.
  person(4001, '冯远', {
    zh: '没有公司的用户（分销人员）',
    en: 'a user without a company (distributor)',
  })
  const platform = company('01', '布草云平台运营中心', '平台', '浙江省杭州市滨江区云台路1号')
  // What lifts this account above the others is superStaff on the person, not a role: its roles
  // are those that any company's creator has here.
  joins(
    person(
      9001,
      '管理员',
      { zh: '平台管理员：全部公司的管理功能', en: "the platform's administrator: all companies" },
      { superStaff: 1, superStaffMax: 1 },
    ),
    platform,
    ['ROLE_CREATER', 'ROLE_MANAGER'],
  )

  // People who were invited and wait to be let in.
  const asks = (number: number, nickname: string, where: CompanyInfo) => {
    // Adds the member without `joins`, which would set the person's comId: somebody who waits
    // keeps comId 0, and the membership has checkState 0 and no roles.
    const { staffId } = person(number, nickname)
    members.add(newMember({ comId: where.comId, staffId, roles: [], checkState: 0 }))
  }
  asks(5001, '邹平', laundry)
  asks(5002, '阮清', large)

  joins(
    person(
      9002,
      '平台客服',
      {
        zh: '平台客服：平台管理功能，但不能清除公司数据',
        en: "the platform's support: all companies, without clearing their data",
      },
      { superStaff: 1 },
    ),
    platform,
    ['ROLE_MANAGER'],
  )

  const looksAfter = (
    { staffId }: Person,
    { comId: cusComId }: CompanyInfo,
    staffCusRefType: StaffCusRef['staffCusRefType'],
  ): StaffCusRef => ({ staffId, cusComId, staffCusRefType })

  const drivers: Cast['drivers'] = [driver, inTwo]
  const subsidiaries: People['subsidiaries'] = new Table('id')
  subsidiaries.add({ parentId: laundry.comId, comId: branch.comId })
  const contractRegUsers: People['contractRegUsers'] = new Table('comId')
  // Rows here are keyed by the company's own comId, so this one is put with that key; `add` is for
  // rows whose id the table gives out.
  contractRegUsers.put({ comId: laundry.comId, authStatus: '2', silentSignAuth: '20' })

  return {
    cast: { laundry, maker, payer, large, prepaid, guesthouse, manager, storekeeper, drivers },
    companies,
    cusRefs,
    staffCusRefs: [
      looksAfter(seller, payer, 1),
      looksAfter(seller, large, 1),
      looksAfter(seller, prepaid, 0),
      looksAfter(driver, payer, 0),
    ],
    customerGroups,
    businessUnits,
    depts,
    contractRegUsers,
    subsidiaries,
    people,
    members,
  }
}

/** Customers in any number, for lists that must stay quick when they are long. */
export function addManyCustomers(people: People, quantity: number, chance: Chance) {
  const { comId } = people.cast.laundry
  const places = '安柏常德恩丰高海佳昆兰梅宁欧平清荣松唐望新雅泽'
  const names = '云山湖月松竹溪谷林泉江桥亭台苑居舍园'
  const kinds = ['大酒店', '宾馆', '度假村', '民宿', '精品酒店', '公寓', '客栈']
  const group = people.customerGroups.find((each) => each.comId === comId)
  for (let index = 0; index < quantity; index++) {
    // Spreading a string gives its characters, so this makes three: 安, 云 and 山 become 安云山, and
    // with 大酒店 at index 0 the name is 安云山大酒店1店. The running number keeps the names apart when the
    // same characters are drawn again.
    const name = [places, names, names].map((list) => chance.pick([...list])).join('')
    // Made without the helpers of makePeople, so these companies have no tel, address or gps, and
    // checkState stays 0.
    const { comId: cusComId } = people.companies.add(
      newCompany({
        comName: `${name}${chance.pick(kinds)}${index + 1}店`,
        comType: '02',
        refComId: comId,
      }),
    )
    people.cusRefs.add(newTerms({ comId, cusComId, groupId: group?.id ?? 0 }))
  }
}
