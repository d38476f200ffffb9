import { onlyPhone, readSuggestedPhone, suggest } from './suggestions';

const NAMES = ['Lin Xi', '林溪', '林小雨', '陈静'];

test.each([
  ['', NAMES],
  ['林', ['林溪', '林小雨']],
  ['林溪', []],
  ['lin', ['Lin Xi']],
])('"%s" is offered %j', (typed, expected) => expect(suggest(NAMES, typed)).toEqual(expected));

test.each([
  ['one number in two forms', ['+86 138-0013-8000', '13800138000', '057187654321'], '13800138000'],
  ['two numbers', ['13800138000', '13712345678'], null],
  ['none that is complete', ['1380013'], null],
])('%s', (_case, phones, expected) =>
  expect(onlyPhone(phones.map(readSuggestedPhone))).toBe(expected),
);
