import { screen, userEvent, waitFor } from '@testing-library/react-native';

import { appImages } from '../../backend/app-shell/app-images';
import { galleryFeed } from '../../backend/gallery/feed';
import { inbox } from '../../backend/notifications/inbox';
import { startApp } from '../../tests/support/unit-phone';
import { startStandIn } from '../../tests/support/unit-stand-in';

const PHONE = '13900000000';

type Element = ReturnType<typeof screen.getByRole>;
const takesPresses = (element: Element | null): boolean =>
  !element || (element.props.pointerEvents !== 'none' && takesPresses(element.parent));

// The journeys run the browser's files, so this is the only test that runs Android's.
test('on Android, the app starts, asks for consent, shows Home and signs in', async () => {
  const backend = await startStandIn({ appImages, galleryFeed, inbox });
  const user = userEvent.setup();
  /** A new screen takes no presses at first. */
  const ready = async (target: Element) => {
    await waitFor(() => expect(takesPresses(target)).toBe(true));
    return target;
  };
  const press = async (role: string, name: string) =>
    user.press(await ready(await screen.findByRole(role as 'button', { name })));
  const type = async (label: string, text: string) =>
    user.type(await ready(await screen.findByLabelText(label)), text);

  await startApp();
  await press('button', '同意');
  expect(await screen.findAllByRole('button', { name: /^打开话题/ })).not.toHaveLength(0);

  await press('tab', '消息');
  await press('button', '手机号登录');
  await type('请输入手机号', PHONE);
  await press('button', '获取验证码');
  await press('button', '同意并继续');
  // The screen for the code opens while it is still being sent.
  const code = await waitFor(() => {
    const sent = backend.auth.codes.get(`+86${PHONE}`);
    if (!sent) throw new Error('No code was sent');
    return sent;
  });
  await type('验证码', code);
  await screen.findByRole('tab', { name: '消息', selected: true });
  backend.stop();
});
