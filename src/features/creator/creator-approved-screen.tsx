import { useLingui } from '@lingui/react';
import { MedalIcon } from 'phosphor-react-native/src/icons/Medal';
import { StyleSheet, View } from 'react-native';

import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { DAY, formatDate } from '@/lib/dates';
import { useInLanguage } from '@/lib/i18n/use-in-language';

import { CommunityQrCard } from './community-qr-card';
import { CreatorPage } from './creator-page';

type CreatorApprovedScreenProps = {
  verifiedAt: string | null | undefined;
  /** The group for creators as the server tells it; without any, there is no card. */
  qrcode: unknown;
};

const SHEEN = ['rgba(255, 255, 255, 0.35)', 'rgba(255, 255, 255, 0)'] as const;

export function CreatorApprovedScreen({ verifiedAt, qrcode }: CreatorApprovedScreenProps) {
  const { _ } = useLingui();
  const verifiedAtText = useInLanguage(() => formatDate(verifiedAt, DAY));
  return (
    <CreatorPage>
      <View className="size-24 items-center justify-center overflow-hidden rounded-full bg-primary">
        <Gradient
          colors={SHEEN}
          end={{ x: 1, y: 1 }}
          start={{ x: 0, y: 0 }}
          style={StyleSheet.absoluteFill}
        />
        <Icon as={MedalIcon} color="white" size={42} weight="fill" />
      </View>
      <Typography align="center" className="mt-5 text-2xl font-extrabold" role="heading">
        {_('y3CIQg' /* You're a verified creator */)}
      </Typography>
      {verifiedAtText && (
        <Typography align="center" className="mt-2 text-sm" color="muted">
          {_('0gzICT' /* Verified at {verifiedAtText} */, { verifiedAtText })}
        </Typography>
      )}
      {qrcode ? <CommunityQrCard qrcode={qrcode} /> : null}
    </CreatorPage>
  );
}
