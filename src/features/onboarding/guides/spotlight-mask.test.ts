import { holeAround, scrimPath } from './spotlight-mask';

const WINDOW = { width: 400, height: 800 };

test.each([
  ['has room around the anchor', [100, 100, 50, 50], [94, 94, 156, 156], 14],
  ['ends with the window', [-20, 0, 500, 790], [0, 0, 400, 796], 14],
  ['of a low anchor has smaller corners', [100, 100, 50, 10], [94, 94, 156, 116], 11],
])('the hole %s', (_case, [x = 0, y = 0, width = 0, height = 0], edges, radius) => {
  const hole = holeAround({ x, y, width, height }, WINDOW);
  expect([hole.left, hole.top, hole.right, hole.bottom]).toEqual(edges);
  expect(scrimPath(hole, WINDOW)).toContain(`A${radius} ${radius} `);
});
