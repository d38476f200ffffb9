import { useLingui } from '@lingui/react';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Typography } from '@/components/ui/typography';

import { DraftsGrid } from './drafts/drafts-grid';

/** So far, what the user has on this phone. */
export function ProfileScreen() {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  return (
    <ScrollView className="flex-1 bg-background" contentContainerStyle={{ paddingTop: top }}>
      <Typography className="px-page-gutter pt-4 pb-1 text-xl" role="heading" weight="bold">
        {_('8svAMj' /* Drafts */)}
      </Typography>
      <DraftsGrid />
    </ScrollView>
  );
}
