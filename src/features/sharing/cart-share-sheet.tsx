import { useLingui } from '@lingui/react';
import { LinkSimpleIcon } from 'phosphor-react-native/src/icons/LinkSimple';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button, ButtonLabel } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';

import { copyLink } from './share-actions';
import type { ShareCollection } from './share-collections';

type CartShareSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** Until there is one, nothing is drawn. */
  collection: ShareCollection | null;
  /** The pictures of what is shared, in the order of the cart. */
  covers: (string | null)[];
};

const MOST_COVERS = 4;

/** Sends a shared selection on, by its link. */
export function CartShareSheet({ visible, onClose, collection, covers }: CartShareSheetProps) {
  const { _ } = useLingui();
  if (!collection) return null;
  const { itemCount, title, shareUrl } = collection;
  const copy = async () => {
    if (await copyLink(shareUrl)) onClose();
  };
  return (
    <BottomSheet onClose={onClose} visible={visible}>
      <SheetHeader onClose={onClose} title={_('X_wLDf' /* Share with friends */)} />
      <View className="gap-4 px-panel-inset pb-4">
        <View className="flex-row gap-2">
          {covers.slice(0, MOST_COVERS).map((cover, index) => (
            <Image
              accessible={false}
              containerClassName="aspect-square flex-1 max-w-1/4 rounded-card-tight"
              imageDelivery="thumbnail"
              key={index}
              source={cover}
            />
          ))}
        </View>
        <View className="gap-0.5">
          <Typography numberOfLines={1} weight="semibold">
            {title}
          </Typography>
          <Typography color="muted" type="body-xs">
            {_('pBVXAA' /* {itemCount} items */, { itemCount })}
          </Typography>
        </View>
        <Button onPress={copy} variant="primary">
          <Icon as={LinkSimpleIcon} />
          <ButtonLabel>{_('xLz7N-' /* Copy link */)}</ButtonLabel>
        </Button>
      </View>
    </BottomSheet>
  );
}
