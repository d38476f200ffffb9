import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { formatCount } from '@/lib/format-count';
import { useInLanguage } from '@/lib/i18n/use-in-language';

type CardLikesProps = { count: number; isLiked?: boolean; testID?: string };

/** How many people like a card; the heart is filled for those who do so themselves. */
export function CardLikes({ count, isLiked = false, testID }: CardLikesProps) {
  const text = useInLanguage(() => formatCount(count));
  return (
    <View className="flex-row items-center gap-1">
      <Icon
        as={HeartIcon}
        className={isLiked ? 'text-destructive' : 'text-muted-foreground'}
        size={16}
        testID={testID}
        weight={isLiked ? 'fill' : 'regular'}
      />
      <Typography className="text-xs text-muted-foreground">{text}</Typography>
    </View>
  );
}
