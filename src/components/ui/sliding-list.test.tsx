import { render, screen } from '@testing-library/react-native';
import { View } from 'react-native';

import { SlidingList } from './sliding-list';

test('rows that are out of sight stay where Android can still move them', async () => {
  await render(<SlidingList data={['a']} renderItem={() => <View />} testID="list" />);
  expect(screen.getByTestId('list').props.removeClippedSubviews).toBe(false);
});
