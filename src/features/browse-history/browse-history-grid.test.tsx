import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useSharedValue } from 'react-native-reanimated';

import { useCollapsiblePageScroll } from '@/features/profile/scroll/collapsible-page-scroll';

import { renderScreen } from '../../../tests/support/render-screen';
import { runGallery } from '../../../tests/support/unit-gallery';
import { BrowseHistoryGrid } from './browse-history-grid';

const app = runGallery();

function Page() {
  const scroll = useCollapsiblePageScroll(useSharedValue(0), useSharedValue(0), 0);
  const page = { scroll, width: 390, contentTopInset: 0, contentMinHeight: 800 };
  return <BrowseHistoryGrid page={{ ...page, onRefreshProfile: () => {} }} />;
}

test('days stand over what was viewed, and an entry goes once the server agrees', async () => {
  const DAY_MS = 86_400_000;
  const listed = { owner: 'linxi', status: 'LISTED' } as const;
  app.seed({
    products: {
      koi: { ...listed, title: 'Koi' },
      moss: { ...listed, title: 'Moss' },
      gone: { ...listed, title: 'Gone', status: 'DELISTED' },
    },
    browseHistory: {
      linxi: [
        { productId: 'koi', viewedAt: Date.now() },
        { productId: 'gone', viewedAt: Date.now() - 1 },
        { productId: 'moss', viewedAt: Date.now() - 10 * DAY_MS },
      ],
    },
  });
  await app.signInAs('linxi');
  await renderScreen(<Page />);
  const koi = await screen.findByRole('button', { name: 'Koi' });
  expect(screen.getByText('Today')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Moss' })).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Gone' })).toBeDisabled();

  const remove = async () => {
    await fireEvent(koi, 'longPress');
    await fireEvent.press(await screen.findByRole('button', { name: 'Delete' }));
  };
  for (const [count, status] of [503, 200].entries()) {
    app.switches.arm('DELETE /browse-history', { status });
    await remove();
    await waitFor(() => expect(app.calls('DELETE /browse-history')).toHaveLength(count + 1));
    await app.settled();
    expect(screen.getByRole('button', { name: 'Koi' })).toBeTruthy();
  }
  await remove();
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Koi' })).toBeNull());
  expect(screen.getByRole('button', { name: 'Moss' })).toBeTruthy();
});
