/*
 * Pins the fallback label; a plain object would find an inherited member for `constructor`.
 */
import { getStatusLabel } from './statuses';

test('a status that the app does not know has a name as well', () => {
  expect(['ON_HOLD', 'constructor', ''].map(getStatusLabel)).toEqual(Array(3).fill('EgNTyk'));
});
