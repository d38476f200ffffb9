import { useLingui } from '@lingui/react';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Typography } from '@/components/ui/typography';

import { DraftsGrid } from './drafts/drafts-grid';
import { ProfileSummary } from './profile-summary';

/** So far, the user and what they keep on this phone. */
export function ProfileScreen() {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  return (
    <ScrollView className="flex-1 bg-background" contentContainerStyle={{ paddingTop: top }}>
      <ProfileSummary />
      <Typography className="px-page-gutter pt-4 pb-1 text-lg" role="heading" weight="bold">
        {_('8svAMj' /* Drafts */)}
      </Typography>
      <DraftsGrid />
    </ScrollView>
  );
}
