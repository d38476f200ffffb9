/** @jest-environment ./tests/support/drawing-environment.js */
import { GLView } from 'expo-gl';

import { colourAt, drawnPicture } from '../../../tests/support/drawn-picture';
import { type MockupSource, mockupSourceSchema } from '../quick-design/mockup-sources/schema';
import { composeMockupGl } from './compositor';

const OUT_OF_MEMORY = 0x0505;

/** A phone's graphics that take every call, with pixels of this value. They never say that they are lost. */
const mockGl = (pixel: number, error = 0) => {
  const known: Record<string, unknown> = {
    INVALID_OPERATION: 0x0502,
    getError: () => error,
    getParameter: () => 4096,
    isContextLost: () => false,
    readPixels: (...args: unknown[]) => (args[6] as Uint8Array).fill(pixel),
    then: undefined,
  };
  return new Proxy(known, { get: (_, name) => (name in known ? known[String(name)] : () => ({})) });
};
jest.mock('expo-gl', () => ({
  GLView: { createContextAsync: jest.fn(), destroyContextAsync: jest.fn() },
}));

const source: MockupSource = mockupSourceSchema.parse({
  ...{ id: 'tee', kind: 'flat', side: 'front', color: 'white', imageUrl: 'tee.jpg' },
  target_quad: [
    [2, 2],
    [6, 2],
    [6, 6],
    [2, 6],
  ],
});

test('graphics without memory or after a reset give no black photograph, and are begun anew', async () => {
  const contexts: unknown[] = [mockGl(255, OUT_OF_MEMORY), mockGl(0), mockGl(255)];
  const create = jest.mocked(GLView.createContextAsync) as jest.Mock;
  contexts.forEach((gl) => create.mockResolvedValueOnce(gl));
  const compose = () =>
    composeMockupGl({
      ...{ source, sourceKey: 'tee', patternKey: 'koi', printAspect: 1 },
      photo: drawnPicture(8, 8, [['white', 0, 0, 8, 8]]),
      pattern: drawnPicture(4, 4, [['red', 0, 0, 4, 4]]),
    });
  expect(await compose()).toBeNull();
  expect(await compose()).toBeNull();
  expect(colourAt((await compose())!, 0, 0)).toBe('#ffffffff');
  const destroyed = jest.mocked(GLView.destroyContextAsync).mock.calls;
  expect(destroyed.map(([gl]) => contexts.indexOf(gl))).toEqual([0, 1]);
});
