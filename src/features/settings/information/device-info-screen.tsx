import { useLingui } from '@lingui/react';
import * as Device from 'expo-device';
import { Fragment } from 'react';
import { View } from 'react-native';

import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';

import { appVersion } from '../app-version';
import { SettingsPage } from '../settings-page';

export function DeviceInfoScreen() {
  const { _ } = useLingui();
  const rows = [
    [_('BMCI0H' /* Device Brand */), Device.brand],
    [_('Mpss0U' /* Device model */), Device.modelName ?? Device.modelId],
    [_('ApcSSE' /* Device Name */), Device.deviceName],
    [_('or9I47' /* Operating system */), `Android ${Device.osVersion ?? ''}`],
    [_('gi5DnX' /* System build */), Device.osInternalBuildId ?? Device.osBuildId],
    [_('IS85bd' /* App version */), appVersion],
  ] as const;
  return (
    <SettingsPage className="bg-muted-surface" title={_('WaI_6-' /* Device information */)}>
      <Typography className="mb-3 px-1" color="muted" type="body-sm">
        {_('5bdgwX' /* The following is basic device information, … */)}
      </Typography>
      <Panel className="p-0">
        {rows.map(([label, value], index) => (
          <Fragment key={label}>
            {index > 0 && <View className="mx-4 h-px bg-border" />}
            <View accessible className="min-h-12 flex-row items-center gap-3 px-4 py-2">
              <Typography className="min-w-20" color="muted" type="body-xs">
                {label}
              </Typography>
              <Typography align="end" className="flex-1" numberOfLines={1} type="body-xs">
                {value || '—'}
              </Typography>
            </View>
          </Fragment>
        ))}
      </Panel>
    </SettingsPage>
  );
}
