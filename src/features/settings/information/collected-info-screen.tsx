import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Fragment } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { useLayoutFontScale } from '@/components/ui/font-scale';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { SETTINGS_CARD, SettingsPage } from '../settings-page';
import { COLLECTED_INFO_ITEMS } from './collected-info';

const LABEL_WIDTH = 56;

export function CollectedInfoScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <SettingsPage title={_('Ixw8fi' /* Information we collect */)}>
      <Typography className="mb-3 px-1" color="muted" type="body-sm">
        {_('_Tcp0U' /* What we collect, … */)}
      </Typography>
      <View className={SETTINGS_CARD}>
        {COLLECTED_INFO_ITEMS.map(({ type, purpose, scene, collector, route }, index) => (
          <Fragment key={type}>
            {index > 0 && <View className="ml-4 h-px bg-border" />}
            <View className="gap-1.5 px-4 py-3">
              <Typography role="heading" type="body-sm" weight="medium">
                {_(type)}
              </Typography>
              <Line label={_('knDrbD' /* Purpose */)} value={_(purpose)} />
              <Line label={_('78nH85' /* Scenario */)} value={_(scene)} />
              <Line label={_('GcTS17' /* Collector */)} value={_(collector)} />
              {route ? (
                <View className="flex-row gap-2">
                  <Label>{_('uIQXHN' /* Where */)}</Label>
                  <Pressable
                    accessibilityLabel={`${_(type)}, ${_('TgELk1' /* View */)}`}
                    className="flex-row items-center gap-0.5 active:opacity-pressed"
                    hitSlop={{ top: 8, bottom: 14, left: 8, right: 24 }}
                    onPress={() => navigation.push(route)}
                    role="link"
                  >
                    <Typography className="text-link" type="body-xs" weight="medium">
                      {_('TgELk1' /* View */)}
                    </Typography>
                    <Icon as={CaretRightIcon} className="text-link" size={12} />
                  </Pressable>
                </View>
              ) : (
                <Line isFaint label={_('uIQXHN' /* Where */)} value="—" />
              )}
            </View>
          </Fragment>
        ))}
      </View>
    </SettingsPage>
  );
}

function Label({ children }: { children: string }) {
  const { fontScale } = useLayoutFontScale();
  return (
    <Typography color="muted" style={{ width: LABEL_WIDTH * fontScale }} type="body-xs">
      {children}
    </Typography>
  );
}

type LineProps = { label: string; value: string; isFaint?: boolean };

const Line = ({ label, value, isFaint }: LineProps) => (
  <View className="flex-row gap-2">
    <Label>{label}</Label>
    <Typography className={cn('flex-1', isFaint && 'text-tertiary-foreground')} type="body-xs">
      {value}
    </Typography>
  </View>
);
