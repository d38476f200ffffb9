import { act, waitFor } from '@testing-library/react-native';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useTemplateChoices } from './use-template-choices';

const app = runGallery();

test('popular templates stay in sight while they are read again', async () => {
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(() => useTemplateChoices(undefined));
  expect(result.current.isLoading).toBe(true);
  await waitFor(() => expect(result.current.choices).not.toEqual([]));
  const held = app.switches.arm('GET /gallery/templates/popular', { hold: true });
  await act(async () => {
    result.current.retry();
    await new Promise((resolve) => setTimeout(resolve, 50));
  });
  expect(result.current.isLoading).toBe(false);
  await act(async () => app.switches.release(held));
  await unmount();
});
