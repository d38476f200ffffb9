import { fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '../../../../tests/support/render-screen';
import { KycDebugScreen } from './kyc-debug-screen';

test('a build without the SDK says so', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  await renderScreen(<KycDebugScreen />);
  await fireEvent.press(screen.getByText('获取 MetaInfo'));
  expect(await screen.findByText(/^error: Aliyun KYC is unavailable/)).toBeOnTheScreen();
});
