/*
 * Checks that an id put into a path stays one encoded segment or is refused.
 */
import { apiPath } from './api-path';

test('inserted ids stay one segment', () => {
  expect(apiPath`/works/${'W1/archive?x#'}/view`).toBe('/works/W1%2Farchive%3Fx%23/view');
});

test.each(['', '.', '..'])('an id that would change the path is refused: "%s"', (id) => {
  expect(() => apiPath`/orders/${id}`).toThrow();
});
