import { useLingui } from '@lingui/react';
import { type ComponentProps, useState } from 'react';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { SheetHeader } from '@/components/ui/sheet-header';
import { useOneRun } from '@/lib/one-run';
import type { WeChatScene } from '@/platform/wechat';

import type { Poster } from './poster';
import { saveToPhotos } from '../save-to-photos';
import { reportShareFailure, shareImageToWechat, shareImageViaSystem } from '../share-actions';
import { type Channel, ShareChannelRow } from '../share-channels';

type PosterActionsSheetProps = Pick<ComponentProps<typeof BottomSheet>, 'floatingAccessory'> & {
  visible: boolean;
  onClose: () => void;
  /** The one that the user sees when the button is pressed. */
  getPoster: () => Poster | undefined;
  /** Other apps may show it beside the picture. */
  title: string;
  /** For the log: "collection poster". */
  what: string;
  announces?: boolean;
};

/** What can be done with the poster that floats above. */
export function PosterActionsSheet({
  visible,
  onClose,
  getPoster,
  title,
  what,
  announces,
  floatingAccessory,
}: PosterActionsSheetProps) {
  const { _ } = useLingui();
  const [pending, setPending] = useState<Channel | null>(null);
  const heading = _('X_wLDf' /* Share with friends */);
  const capture = async () => {
    const poster = getPoster();
    if (!poster) throw new Error('There is no poster');
    return poster.capture();
  };

  const send = async (scene: WeChatScene) => {
    try {
      await shareImageToWechat(await capture(), scene);
    } catch (error) {
      reportShareFailure(`Share ${what} to WeChat failed`, error);
    }
    onClose();
  };
  const save = async () => {
    if (await saveToPhotos(capture, { failure: `Save ${what} failed` })) onClose();
  };
  const shareWithSystem = async () => {
    try {
      await shareImageViaSystem(await capture(), title);
    } catch (error) {
      reportShareFailure(`System share ${what} failed`, error);
    }
  };
  // Two taps would save two pictures, and the system refuses a second list of apps.
  const run = useOneRun(async (channel: Channel, action: () => Promise<void>) => {
    setPending(channel);
    await action();
    setPending(null);
  });

  return (
    <BottomSheet
      accessibilityLabel={heading}
      floatingAccessory={floatingAccessory}
      onClose={onClose}
      visible={visible}
    >
      <SheetHeader onClose={onClose} title={heading} />
      <ShareChannelRow
        actions={{
          wechat: () => void run('wechat', () => send('session')),
          moments: () => void run('moments', () => send('timeline')),
          save: () => void run('save', save),
          system: () => void run('system', shareWithSystem),
        }}
        announces={announces}
        pending={pending}
      />
    </BottomSheet>
  );
}
