import { maskPhone } from './mask-phone';

test.each([
  ['13800138000', '138****8000'],
  ['138-0013 8000', '138****8000'],
  ['+8613800138000', '+8613800138000'],
  ['1380013800', '1380013800'],
])('%s shows as %s', (phone, shown) => {
  expect(maskPhone(phone)).toBe(shown);
});
