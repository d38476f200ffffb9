/*
 * Checks `getInitial` on space-separated names, including characters with two readings; names
 * starting with a digit or Latin letter fall under '#'.
 */
import { getInitial } from './initials';

test.each([
  ['A', '安徽省 鞍山市'],
  ['C', '重庆市 长沙市 长春市 成都市 朝阳区'],
  ['H', '河北省 黑龙江省 海南省'],
  ['N', '内蒙古自治区 宁夏回族自治区'],
  ['Q', '青海省 衢州市'],
  ['R', '仁化县 任丘市 饶平县 人民路街道 日照市 瑞安市'],
  ['S', '上海市 三亚市 洒河桥镇 陕西省 沈阳市'],
  ['X', '厦门市 西藏自治区 新疆维吾尔自治区 香港特别行政区'],
  ['Z', '浙江省 珠海市 遵义市'],
  ['#', '1号 East'],
])('%s has %s', (letter, names) => {
  expect(names.split(' ').map(getInitial)).toEqual(names.split(' ').map(() => letter));
});
