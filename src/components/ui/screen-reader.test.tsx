/*
 * Checks what screen readers are told by buttons, dialogs and switches. The tests read the
 * accessibility props of the rendered elements, or spy on the event that moves the focus, so they
 * depend on those props and not on how anything looks.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { AccessibilityInfo } from 'react-native';

import { renderScreen } from '../../../tests/support/render-screen';
import { showAlert } from './alert-dialog';
import { Button, ButtonLabel } from './button';
import { PillAction } from './pill-action';
import { Spinner } from './spinner';
import { Switch } from './switch';

/** Android keeps the last description that it was given, and "busy" is a part of it. */
test.each([
  ['a button', (isBusy: boolean) => <Button pending={isBusy}>Pay</Button>],
  [
    'a button with a spinner of its own',
    (isBusy: boolean) => (
      <Button accessibilityState={{ busy: isBusy }}>
        {isBusy && <Spinner />}
        <ButtonLabel>Pay</ButtonLabel>
      </Button>
    ),
  ],
  ['a pill', (isBusy: boolean) => <PillAction pending={isBusy}>Pay {3}</PillAction>],
])('%s has its name before, during and after its work', async (_case, draw) => {
  // Worker puts its state setter here when it renders, so the test can switch the same mounted
  // button between idle and busy; rendering a fresh one each time would not show what a change
  // leaves behind.
  let setBusy = (_isBusy: boolean) => {};
  function Worker() {
    const [isBusy, set] = useState(false);
    setBusy = set;
    return draw(isBusy);
  }
  await renderScreen(<Worker />);
  // The second false matters: it catches a name that is lost when the work ends.
  for (const isBusy of [false, true, false]) {
    await act(async () => setBusy(isBusy));
    const button = await screen.findByRole('button', { busy: isBusy });
    expect(button.props.accessibilityLabel).toMatch(/^Pay/);
  }
});

test('a screen reader goes to a dialog that opens', async () => {
  const move = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent');
  await renderScreen(
    <Button
      onPress={() => showAlert({ title: 'Delete?', message: 'It is gone then.', actions: [] })}
    >
      Delete
    </Button>,
  );
  await fireEvent.press(await screen.findByText('Delete'));
  // The focus may move some time after the press, so the test waits for it.
  await waitFor(() => expect(move).toHaveBeenCalledTimes(1));
  const [[view, event] = []] = move.mock.calls;
  expect(event).toBe('focus');
  // The title and the message are read out as one name, joined by a comma.
  expect(view).toHaveProperty('props.accessibilityLabel', 'Delete?, It is gone then.');
});

test('a switch says nothing in English, as the phone says whether it is on', async () => {
  await renderScreen(<Switch accessibilityLabel="公开" checked />, { locale: 'zh-Hans' });
  const { accessibilityState, accessibilityValue } = (await screen.findByRole('switch')).props;
  expect(accessibilityState.checked).toBe(true);
  expect(accessibilityValue.text).toBe('');
});
