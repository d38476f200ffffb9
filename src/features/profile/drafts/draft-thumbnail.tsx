import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import type { DraftIndexEntry } from '@/features/quick-design/drafts/draft-schema';

/** A square as wide as its place. */
export function DraftThumbnail({ draft }: { draft: DraftIndexEntry }) {
  const { thumbnailUri, updatedAt } = draft;
  return (
    <View className="aspect-square items-center justify-center overflow-hidden rounded-card-tight bg-muted-surface">
      {thumbnailUri ? (
        // Each save writes it anew under the same name.
        <Image
          accessible={false}
          cachePolicy="none"
          className="size-full"
          imageDelivery="source"
          key={updatedAt}
          source={thumbnailUri}
        />
      ) : (
        <Icon as={ImageIcon} className="text-tertiary-foreground" size={28} />
      )}
    </View>
  );
}
