import { act } from '@testing-library/react-native';
import { useState } from 'react';
import { DeviceEventEmitter } from 'react-native';

import { renderScreen } from '../../tests/support/render-screen';
import { Dialog, DialogContent } from '../components/ui/dialog';
import { ImageViewerModal } from '../components/ui/image-viewer';
import { useScreenBackButton } from './screen-back-button';

const PICTURES = [{ id: 'koi', url: '/koi.png' }];
const FROM_THE_TOP = ['alert', 'dialog', 'picture', 'screen'];

test('the back button goes to what lies on top, though the rest came later', async () => {
  const closed: string[] = [];
  let open = (_name: string) => {};
  function Openings() {
    const [names, setNames] = useState<string[]>([]);
    open = (name) => setNames((before) => [...before, name]);
    const isOpen = (name: string) => names.includes(name);
    const close = (name: string) => () => {
      closed.push(name);
      setNames((before) => before.filter((other) => other !== name));
    };
    useScreenBackButton(close('screen'), isOpen('screen'));
    return (
      <>
        <Dialog onOpenChange={close('alert')} open={isOpen('alert')}>
          <DialogContent accessibilityLabel="An alert" portalHost="alerts" />
        </Dialog>
        <Dialog onOpenChange={close('dialog')} open={isOpen('dialog')}>
          <DialogContent accessibilityLabel="A dialog" />
        </Dialog>
        <ImageViewerModal
          images={PICTURES}
          initialIndex={0}
          onClose={close('picture')}
          visible={isOpen('picture')}
        />
      </>
    );
  }
  await renderScreen(<Openings />);
  for (const name of FROM_THE_TOP) await act(async () => open(name));
  for (const name of FROM_THE_TOP) {
    // What Android sends.
    await act(async () => void DeviceEventEmitter.emit('hardwareBackPress'));
    expect(closed.at(-1)).toBe(name);
  }
});
