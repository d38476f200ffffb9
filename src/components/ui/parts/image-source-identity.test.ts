import { resolveImageSourceIdentity as identityOf } from './image-source-identity';

const circular: Record<string, unknown> = {};
circular.self = circular;

test.each([
  [undefined, 'empty'],
  ['https://a.test/1.png', 'string:https://a.test/1.png'],
  [7, 'module:7'],
  [['a', 7], 'array:["string:a","module:7"]'],
  [{ uri: 'a' }, 'uri:["a",null,null]'],
  [{ uri: 'a', headers: { B: '2', a: '1' } }, 'uri:["a",null,[["a","1"],["B","2"]]]'],
  [{ blurhash: 'x' }, 'object:{"blurhash":"x"}'],
])('%j is %s', (source, identity) => {
  expect(identityOf(source)).toBe(identity);
});

test('what no text can tell apart is known by the object itself', () => {
  const [one, other] = [{}, {}];
  expect(identityOf(one)).toMatch(/^reference:\d+$/);
  expect(identityOf(one)).toBe(identityOf(one));
  expect(identityOf(other)).not.toBe(identityOf(one));
  expect(identityOf(circular)).toMatch(/^reference:\d+$/);
});
