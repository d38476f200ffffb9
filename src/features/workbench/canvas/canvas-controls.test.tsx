/*
 * Renders the canvas controls with a shared live value that still describes another picture, then
 * moves it to the right one and watches the opacity of the remove button.
 */
import { render, screen, waitFor } from '@testing-library/react-native';
import { makeMutable } from 'react-native-reanimated';

import { DataProviders } from '../../../../tests/support/data-providers';
import { CanvasControls } from './canvas-controls';
import { NO_PATTERN, WHOLE_VIEW } from './live-pattern';

test('the buttons of a picture do not show before its place is known', async () => {
  // The key differs from that of the pattern below, so the known place belongs to another picture.
  const live = makeMutable({ ...NO_PATTERN, key: 'last' });
  const size = { width: 100, height: 100 };
  await render(
    <CanvasControls
      canvas={{ width: 390, height: 600 }}
      live={live}
      pattern={{ key: 'next', box: size, size }}
      view={makeMutable(WHOLE_VIEW)}
    />,
    { wrapper: DataProviders },
  );
  const button = screen.getByTestId('product-pattern-remove');
  expect(button).toHaveAnimatedStyle({ opacity: 0 });
  // Only the key changes, so it alone must bring the button into view.
  live.set({ ...live.get(), key: 'next' });
  await waitFor(() => expect(button).toHaveAnimatedStyle({ opacity: 1 }));
});
