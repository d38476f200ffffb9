import { act, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { AccessibilityInfo, StyleSheet } from 'react-native';

import { renderScreen } from '../../tests/support/render-screen';
import { FieldFrame } from '../components/ui/form-field';
import { ImageViewerModal } from '../components/ui/image-viewer';
import { LoadError } from '../components/ui/load-error';
import { showToast } from '../components/ui/toast';
import { Typography } from '../components/ui/typography';
import { AfterSalesError } from '../features/after-sales/errors';
import { ErrorState } from '../features/after-sales/page-kit';
import { CreationChooserHost } from '../features/creation/creation-chooser-host';
import { useCreationSessionStore } from '../features/creation/creation-session-store';
import { CampaignPopupShell } from '../features/creator/campaign-popup-shell';
import { galleryTaskSchema } from '../features/gallery/tasks/schema';
import { useGenerationNotice } from '../features/generation/generation-notice';
import { GenerationNoticeBanner } from '../features/generation/generation-notice-banner';
import { SegmentedProgress } from '../features/meme/quiz/segmented-progress';
import { CreatorGrowthAccessibilityBoundary } from '../features/onboarding/campaigns/creator-growth-accessibility-boundary';
import { setCreatorGrowthPopupActive } from '../features/onboarding/campaigns/growth-popup-flag';
import { ProductGridCard } from '../features/product/product-grid-card';
import { ShopProductItem } from '../features/profile/author/shop-product-item';

// The doubles that tests have otherwise take every property, and these only what Android is told.
jest.unmock('react-native/Libraries/Components/View/View');
jest.unmock('react-native/Libraries/Text/Text');

type Element = NonNullable<ReturnType<typeof screen.getByText>['parent']>;

/** React Native takes views that only lay out away from Android. */
const isThere = ({ type, props }: Element): boolean =>
  type !== 'View' ||
  props.collapsable === false ||
  props.accessible === true ||
  (props.importantForAccessibility ?? 'auto') !== 'auto';

/** A region is read out when something in it changes, but for what can be focused by itself. */
function isAnnounced(element: Element | null): boolean {
  if (!element) return false;
  if (element.props.accessibilityLiveRegion === 'polite' && isThere(element)) return true;
  return !element.props.accessible && isAnnounced(element.parent);
}

const NEWS = 'Koi pond';
const task = galleryTaskSchema.parse({ id: 'koi', phase: 'succeeded', templateTitle: NEWS });
const endGeneration = () =>
  useGenerationNotice.setState({ notice: { kind: 'completed', tasks: [task] } });

const refusal = new AfterSalesError('INVALID_STATE', 409, NEWS);
const cap = {
  id: 'cap',
  title: 'Koi cap',
  price: 59.5,
  status: 'LISTED',
  mainImageUrl: 'https://example.com/cap.png',
  mainImageWidth: 3,
  mainImageHeight: 4,
};

const nothing = () => {};

test.each<[string, () => ReactElement, () => void]>([
  ['a text', () => <Typography aria-live="polite">{NEWS}</Typography>, nothing],
  [
    'the error of a field',
    () => (
      <FieldFrame error={NEWS} label="Name">
        {null}
      </FieldFrame>
    ),
    nothing,
  ],
  [
    'a failure above what is still there',
    () => <ErrorState compact error={refusal} redirect="/" retry={nothing} />,
    nothing,
  ],
  ['what could not be loaded', () => <LoadError onRetry={nothing} title={NEWS} />, nothing],
  ['a toast', () => <></>, () => showToast(NEWS)],
  ['the end of a generation', () => <GenerationNoticeBanner />, endGeneration],
])('Android announces %s', async (_case, draw, happen) => {
  await renderScreen(draw());
  await act(async () => happen());
  expect(isAnnounced(await screen.findByText(NEWS))).toBe(true);
});

test.each([
  [
    'View image',
    () => (
      <ImageViewerModal
        images={[{ id: 'koi', url: 'https://example.com/koi.png' }]}
        initialIndex={0}
        onClose={nothing}
        visible
      />
    ),
  ],
  ['What do you want to make?', () => <CreationChooserHost />],
  [
    'A gift for you',
    () => (
      <CampaignPopupShell accessibilityLabel="A gift for you" onAction={nothing}>
        {() => null}
      </CampaignPopupShell>
    ),
  ],
])('the screen reader goes to what opens: %s', async (name, draw) => {
  const move = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent').mockClear();
  await renderScreen(draw());
  await act(async () => useCreationSessionStore.getState().openChooser());
  await waitFor(() => expect(move).toHaveBeenCalledTimes(1));
  expect(move.mock.calls[0]).toMatchObject([{ props: { accessibilityLabel: name } }, 'focus']);

  const view = screen.getByLabelText(name);
  expect(isThere(view)).toBe(true);
  // It passes over what is as large as the window.
  const { top, bottom } = StyleSheet.flatten(view.props.style);
  expect([top, bottom]).not.toEqual([0, 0]);
});

test.each([
  [
    'button',
    'Koi tee',
    { text: 'For sale, ¥99, 3 sold' },
    () => (
      <ProductGridCard
        badgeLabel="For sale"
        id="koi"
        priceLabel="99"
        soldLabel="3"
        title="Koi tee"
      />
    ),
  ],
  [
    'button',
    'Koi cap',
    { text: '¥59.5' },
    () => <ShopProductItem onPress={nothing} product={cap} />,
  ],
  [
    'progressbar',
    'Question 2/20',
    { min: 0, now: 2, max: 20 },
    () => <SegmentedProgress index={1} total={20} />,
  ],
])('the %s "%s" is read with its value', async (role, name, value, draw) => {
  await renderScreen(draw());
  expect((await screen.findByRole(role, { name })).props.accessibilityValue).toEqual(value);
});

test('the screens keep their parent when something opens above them', async () => {
  await renderScreen(
    <CreatorGrowthAccessibilityBoundary>
      <Typography>{NEWS}</Typography>
      <CreationChooserHost />
    </CreatorGrowthAccessibilityBoundary>,
  );
  const countParents = () => {
    let count = 0;
    let view = screen.getByText(NEWS, { includeHiddenElements: true }).parent;
    for (; view; view = view.parent) if (isThere(view)) count++;
    return count;
  };
  const before = countParents();
  await act(async () => {
    useCreationSessionStore.getState().openChooser();
    setCreatorGrowthPopupActive(true);
  });
  expect(screen.queryByText(NEWS)).toBeNull();
  expect(countParents()).toBe(before);
});
