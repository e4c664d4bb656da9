// Provinces with their cities and districts, as many as an address needs to be chosen here.

const provinces: Record<string, Record<string, string[]>> = {
  浙江省: {
    杭州市: ['上城区', '西湖区', '余杭区', '滨江区', '富阳区', '临平区'],
    湖州市: ['吴兴区', '南浔区', '安吉县', '长兴县'],
    嘉兴市: ['南湖区', '秀洲区', '桐乡市'],
  },
  江苏省: { 苏州市: ['吴中区', '姑苏区', '昆山市'], 无锡市: ['滨湖区', '宜兴市'] },
  上海市: { 上海市: ['松江区', '徐汇区', '浦东新区'] },
}

export interface Area {
  /** Two digits a level: 01 a province, 0102 its second city, 010203 that city's third district. */
  value: string
  text: string
}

const number = (pid: string, names: string[]): Area[] =>
  names.map((text, index) => ({ value: pid + String(index + 1).padStart(2, '0'), text }))

/** The areas directly under another; the provinces for anything that is none. */
export function areasUnder(pid: string): Area[] {
  const [province = -1, city = -1] = (pid.match(/../g) ?? []).map((level) => Number(level) - 1)
  const cities = Object.values(provinces)[province]
  if (!cities) return number('', Object.keys(provinces))
  if (city < 0) return number(pid, Object.keys(cities))
  return number(pid, Object.values(cities)[city] ?? [])
}
