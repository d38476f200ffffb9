import { useLingui } from '@lingui/react';
import { CreditCardIcon } from 'phosphor-react-native/src/icons/CreditCard';
import { ListBulletsIcon } from 'phosphor-react-native/src/icons/ListBullets';
import { PackageIcon } from 'phosphor-react-native/src/icons/Package';
import { PaperPlaneTiltIcon } from 'phosphor-react-native/src/icons/PaperPlaneTilt';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { FONT_SCALE_CEILINGS } from '@/components/ui/font-scale';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

const ENTRIES = [
  {
    path: '/earnings/withdrawals',
    label: 'kVVBZt' /* Withdrawals */,
    glyph: PaperPlaneTiltIcon,
    disc: 'bg-brand-soft',
    icon: 'text-content-brand',
  },
  {
    path: '/earnings/list',
    label: 'dgxbRl' /* Earnings history */,
    glyph: PackageIcon,
    disc: 'bg-success-soft',
    icon: 'text-on-success-soft',
  },
  {
    path: '/earnings/records',
    label: 'JEc2Vi' /* Balance history */,
    glyph: ListBulletsIcon,
    disc: 'bg-info-soft',
    icon: 'text-on-info-soft',
  },
  {
    path: '/earnings/accounts',
    label: 'S3SOA4' /* Payout accounts */,
    glyph: CreditCardIcon,
    disc: 'bg-warning-soft',
    icon: 'text-on-warning-soft',
  },
] as const;

export function QuickGrid() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <Panel className="flex-row px-0 py-2">
      {ENTRIES.map(({ path, label, glyph, disc, icon }) => (
        <Pressable
          accessibilityLabel={_(label)}
          className="flex-1 items-center gap-2 py-2 active:opacity-pressed"
          key={path}
          onPress={() => navigation.push(path)}
          role="button"
        >
          <View className={cn('size-11 items-center justify-center rounded-full', disc)}>
            <Icon as={glyph} className={icon} size={22} />
          </View>
          <Typography
            align="center"
            // On the narrowest phones a long word reaches a little over its column. Larger, it would break.
            className="-mx-1 max-w-20 text-xs"
            maxFontSizeMultiplier={FONT_SCALE_CEILINGS.chrome}
          >
            {_(label)}
          </Typography>
        </Pressable>
      ))}
    </Panel>
  );
}
