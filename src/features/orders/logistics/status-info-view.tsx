import { useLingui } from '@lingui/react';
import { ArrowUUpLeftIcon } from 'phosphor-react-native/src/icons/ArrowUUpLeft';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { ClockIcon } from 'phosphor-react-native/src/icons/Clock';
import { QuestionIcon } from 'phosphor-react-native/src/icons/Question';
import { WrenchIcon } from 'phosphor-react-native/src/icons/Wrench';
import { XCircleIcon } from 'phosphor-react-native/src/icons/XCircle';
import { ScrollView, View } from 'react-native';

import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';

import type { Order } from '../schema';
import { getStatusLabel } from '../statuses';
import { ItemsList } from './item-list';

type StatusInfo = { icon: IconGlyph; title?: string; subtitle: string };

/** Without a title, the usual name of the status stands there. */
const INFOS = new Map<string, StatusInfo>([
  [
    'PENDING',
    {
      icon: ClockIcon,
      title: '8Z5O6I' /* Awaiting Payment */,
      subtitle: 'UKYtOM' /* It's made and shipped once it's paid */,
    },
  ],
  [
    'PAID',
    {
      icon: CheckCircleIcon,
      title: 'GQ4uPl' /* Payment received */,
      subtitle: 'x00ecC' /* You can track the package here once it has shipped */,
    },
  ],
  ['PROCESSING', { icon: WrenchIcon, subtitle: 'AKP7Ft' /* Your product is being printed */ }],
  ['CLOSED', { icon: XCircleIcon, subtitle: 'ZCu19S' /* This order was cancelled */ }],
  [
    'PARTIAL_REFUNDED',
    { icon: ArrowUUpLeftIcon, subtitle: 'sM6T73' /* Part of the money has been returned */ },
  ],
  [
    'REFUNDED',
    { icon: ArrowUUpLeftIcon, subtitle: '6tK1vd' /* Refund returned to original payment */ },
  ],
]);
const UNKNOWN: StatusInfo = {
  icon: QuestionIcon,
  subtitle: 'ABVOH5' /* Order status updated. Refresh to view. */,
};

/** In place of the parcel's way, for an order that is not on its way. */
export function StatusInfoView({ order: { status, items } }: { order: Order }) {
  const { _ } = useLingui();
  const { icon, title = getStatusLabel(status), subtitle } = INFOS.get(status) ?? UNKNOWN;
  return (
    <ScrollView
      contentContainerClassName="grow items-center justify-center px-page-gutter pt-1 pb-16"
      showsVerticalScrollIndicator={false}
    >
      <View className="size-16 items-center justify-center rounded-full bg-primary/10">
        <Icon as={icon} className="text-primary" size={32} />
      </View>
      <Typography align="center" className="mt-4 text-lg" role="heading" weight="bold">
        {_(title)}
      </Typography>
      <Typography align="center" className="mt-1 text-sm" color="muted">
        {_(subtitle)}
      </Typography>
      {items.length > 0 && (
        <Panel className="mt-8 w-full max-w-reading py-1">
          <ItemsList items={items} />
        </Panel>
      )}
    </ScrollView>
  );
}
