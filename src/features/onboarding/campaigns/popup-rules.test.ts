import {
  type CreatorGrowthPopupAction,
  getCreatorGrowthPopupDestination,
  getCreatorGrowthPopupEventForPath,
  isCreatorGrowthQueryPath,
} from './popup-rules';

const INVITE = 'FIRST_CREATION_INVITE';
const REWARD = 'FIRST_CREATION_REWARD';
const UPGRADE = 'CREATOR_UPGRADE_INVITE';

test.each([
  ['/', true],
  ['/meme', true],
  ['/meme/mbti', true],
  ['/legal-doc/privacy-policy', true],
  ['/meme/maker/x', false],
  ['/meme/mbti/quiz', false],
  ['/checkout', false],
  ['/checkout/anything', false],
])('the state is read on %s: %s', (pathname, expected) => {
  expect(isCreatorGrowthQueryPath(pathname)).toBe(expected);
});

test.each([
  ['an unknown type holds nothing back', ['NEWS', REWARD], '/product/abc', REWARD],
  ['an event that may not show here holds back the next', [UPGRADE, REWARD], '/product/abc', null],
  ['at home it shows', [UPGRADE, REWARD], '/', UPGRADE],
  ['a reward shows over the showcase', [REWARD], '/product/mockup/abc', REWARD],
  ['but not deeper', [REWARD], '/product/abc/more', null],
  ['an invitation shows at home only', [INVITE], '/product/abc', null],
  ['nothing known, nothing shown', ['NEWS'], '/', null],
])('%s', (_case, types, pathname, expected) => {
  const event = getCreatorGrowthPopupEventForPath(
    types.map((type) => ({ type })),
    pathname,
  );
  expect(event?.type ?? null).toBe(expected);
});

const PRODUCTS = '/(tabs)/profile';
test.each<[string, CreatorGrowthPopupAction, string | null | undefined, string, string | null]>([
  [REWARD, 'PRIMARY_CTA', 'p1', '/', 'p1'],
  [REWARD, 'PRIMARY_CTA', 'p1', '/product/mockup/abc', null],
  [REWARD, 'PRIMARY_CTA', null, '/', PRODUCTS],
  [REWARD, 'PRIMARY_CTA', '', '/', PRODUCTS],
  [REWARD, 'PRIMARY_CTA', '..', '/', PRODUCTS],
  [REWARD, 'PRIMARY_CTA', '../settings/invite-code?code=X', '/', PRODUCTS],
  [REWARD, 'SECONDARY_CTA', 'p1', '/', null],
  [INVITE, 'DISMISSED', null, '/', null],
  [INVITE, 'PRIMARY_CTA', null, '/', 'creation-chooser'],
  [INVITE, 'SECONDARY_CTA', null, '/', '/webview'],
  [UPGRADE, 'PRIMARY_CTA', null, '/', null],
  ['NEWS', 'PRIMARY_CTA', 'p1', '/', null],
])('%s answered with %s for %p on %s leads to %s', (type, action, id, pathname, expected) => {
  const event = { type, sourceProductId: id };
  const destination = getCreatorGrowthPopupDestination(type, event, action, pathname);
  const href = destination?.kind === 'route' ? destination.href : null;
  expect(href ? (href.params?.id ?? href.pathname) : (destination?.kind ?? null)).toBe(expected);
});
