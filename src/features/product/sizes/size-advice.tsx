import { Trans, useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { Pressable, Text, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { useBodyInfo } from './body-info-store';

type BodyInfoLinkProps = {
  /** What it says while nothing is known of the shopper. */
  invitation: string;
  onPress: () => void;
};

/** Says by which measurements sizes are recommended, and leads to them. */
export function BodyInfoLink({ invitation, onPress }: BodyInfoLinkProps) {
  const { _ } = useLingui();
  const bodyInfo = useBodyInfo();
  const genderLabel =
    bodyInfo?.gender === 'female' ? _('MQVTwA' /* Women */) : _('Un_DW0' /* Men */);
  return (
    <Pressable
      className="flex-row items-center gap-1 active:opacity-pressed"
      hitSlop={14}
      onPress={onPress}
      role="button"
      testID="body-info-open"
    >
      <Typography className="text-sm text-content-brand">
        {bodyInfo ? `${genderLabel} ${bodyInfo.height}cm ${bodyInfo.weight}kg` : invitation}
      </Typography>
      <Icon as={CaretRightIcon} className="text-content-brand" size={14} />
    </Pressable>
  );
}

export const RecommendedSize = ({ size }: { size: string }) => (
  <View className="flex-row items-center gap-2 rounded-card-tight bg-brand-soft px-3 py-2">
    <Icon as={SparkleIcon} className="text-content-brand" size={16} weight="fill" />
    <Typography className="shrink text-sm">
      <Trans
        id="RnXPWs" /* Recommended for you: <0>{recommendedSize}</0> */
        components={{ 0: <Text className="font-bold text-content-brand" /> }}
        values={{ recommendedSize: size }}
      />
    </Typography>
  </View>
);
