import { useLingui } from '@lingui/react';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { SheetHeader } from '@/components/ui/sheet-header';
import { showToast } from '@/components/ui/toast';
import { ToolButton } from '@/components/ui/tool-button';
import { WechatIcon } from '@/components/ui/wechat-icon';
import { FEATURES } from '@/lib/feature-switches';

import { QqIcon, QZoneIcon, WechatMomentsIcon, WeiboIcon } from './brand-icons';

/** In the order of their row. */
const CHANNELS = {
  wechat: { label: 'ZaQcuw' /* WeChat */, icon: WechatIcon, brandColor: '#07C160' },
  moments: { label: 'IEDdwe' /* Moments */, icon: WechatMomentsIcon, brandColor: '#07C160' },
  qq: { label: 'nUCTZT' /* QQ */, icon: QqIcon, brandColor: '#4CAFE9' },
  qqzone: { label: 'ijGjw1' /* QZone */, icon: QZoneIcon, brandColor: '#FECE00' },
  weibo: { label: 'rf0rWE' /* Weibo */, icon: WeiboIcon, brandColor: '#E6162D' },
  save: { label: 'e28MsP' /* Save */, icon: DownloadSimpleIcon, brandColor: '#666666' },
  system: { label: 'RzpL6g' /* More */, icon: DotsThreeIcon, brandColor: '#8E8E93' },
};
export type Channel = keyof typeof CHANNELS;
const ALL = Object.keys(CHANNELS) as Channel[];
/** Nobody can send anything there yet. */
const ANNOUNCED: Channel[] = ['qq', 'qqzone', 'weibo'];

type ShareChannelRowProps = {
  /** A channel without an action is left out. */
  actions: Partial<Record<Channel, () => void>>;
  /** Whether the row also announces the apps that are still to come. */
  announces?: boolean;
  /** The one that is being prepared. */
  pending?: Channel | null;
};

/** The ways to send something on, side by side. */
export function ShareChannelRow({ actions, announces = true, pending }: ShareChannelRowProps) {
  const { _ } = useLingui();
  const announce = () => showToast({ text: _('zZ4FqI' /* Not available yet */), preset: 'info' });
  const actionOf = (channel: Channel) =>
    announces && FEATURES.shareQqWeibo && ANNOUNCED.includes(channel) ? announce : actions[channel];
  return (
    <ScrollView
      className="grow-0"
      contentContainerClassName="gap-2.5 px-panel-inset py-3"
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
    >
      {ALL.map((channel) => {
        const onPress = actionOf(channel);
        const { label, ...look } = CHANNELS[channel];
        return (
          onPress && (
            <ToolButton
              {...look}
              key={channel}
              label={_(label)}
              onPress={onPress}
              pending={channel === pending}
            />
          )
        );
      })}
    </ScrollView>
  );
}

/** What else can be done, below a thin line. */
export const ShareToolRow = ({ children }: { children: ReactNode }) => (
  <>
    <View className="mx-panel-inset h-px bg-border/50" />
    <View className="flex-row gap-2.5 px-panel-inset py-4">{children}</View>
  </>
);

type ShareChannelsSheetProps = Pick<ShareChannelRowProps, 'actions'> & {
  visible: boolean;
  onClose: () => void;
  onDismissed: () => void;
  title?: string;
  /** Below the row. */
  extra?: ReactNode;
};

export function ShareChannelsSheet({
  visible,
  onClose,
  onDismissed,
  title,
  actions,
  extra,
}: ShareChannelsSheetProps) {
  const { _ } = useLingui();
  const heading = title ?? _('pdmSEr' /* Share via */);
  return (
    <BottomSheet
      accessibilityLabel={heading}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <SheetHeader onClose={onClose} title={heading} />
      <ShareChannelRow actions={actions} />
      {extra}
    </BottomSheet>
  );
}
