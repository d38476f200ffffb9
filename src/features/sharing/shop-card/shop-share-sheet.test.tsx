import { screen } from '@testing-library/react-native';

import { renderScreen } from '../../../../tests/support/render-screen';
import { ShopTools } from './shop-share-sheet';

test.each([
  ['the own shop', true, ['Copy link']],
  ['a shop of somebody else', false, ['Copy link', 'Report', 'Block']],
])('what can be done with %s', async (_case, isOwnShop, expected) => {
  const shop = { id: 'p1', username: 'leo', name: 'Leo Tan' };
  const nothing = () => {};
  await renderScreen(
    <ShopTools copyLink={nothing} isOwnShop={isOwnShop} run={nothing} shop={shop} />,
  );
  const buttons = screen.getAllByRole('button');
  expect(buttons.map(({ props }) => props.accessibilityLabel)).toEqual(expected);
});
