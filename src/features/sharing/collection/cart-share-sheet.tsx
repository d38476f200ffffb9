import { useLingui } from '@lingui/react';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { LinkSimpleIcon } from 'phosphor-react-native/src/icons/LinkSimple';
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { SheetHeader } from '@/components/ui/sheet-header';
import { ToolButton } from '@/components/ui/tool-button';
import { useNewest } from '@/lib/use-newest';
import type { WeChatScene } from '@/platform/wechat';

import { AboveSheet } from '../above-sheet';
import { CollectionCardCover } from './collection-card-cover';
import { CollectionPoster } from './collection-poster';
import { CollectionPosterSheet } from './collection-poster-sheet';
import { createPoster, HiddenPoster, PosterView, usePosterWidth } from '../poster/poster';
import { copyLink, shareLinkViaSystem, shareMiniProgram } from '../share-actions';
import { ShareChannelRow, ShareToolRow } from '../share-channels';
import {
  COLLECTION_TITLE_MAX_LENGTH,
  type ShareCollection,
  useUpdateShareCollectionTitle,
} from './mutations';
import { prefetchShareImages } from '../share-images';
import { TitleEditor } from '../title-editor';
import { useRename } from '../use-rename';
import { pickPhrase } from '../use-share';

type CartShareSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** Until there is one, nothing is rendered. */
  collection: ShareCollection | null;
  /** The pictures of what is shared, in the order of the cart. */
  covers: (string | null)[];
  /** In yuan. */
  minPrice: number | null;
  ownerNickname: string;
  ownerAvatarUrl: string | null;
};

/** Sends a selection of the cart on: as a card, a link or a poster. */
export function CartShareSheet({ collection, ...props }: CartShareSheetProps) {
  return collection && <CollectionShareSheet {...props} collection={collection} />;
}

/** What stands before the title of a card, in turn by chance. */
const PHRASES = [
  'aAnvV6' /* My picks, have a look */,
  'IWSbcI' /* A few good things I found */,
  'kjUvFA' /* Help me choose */,
  'qTjyO3' /* You may like these */,
];
const COVER_WIDTH = 500;

function CollectionShareSheet({
  visible,
  onClose,
  collection,
  ...picture
}: Omit<CartShareSheetProps, 'collection'> & { collection: ShareCollection }) {
  const { _ } = useLingui();
  const posterWidth = usePosterWidth(0.6);
  const { id, itemCount, shareUrl } = collection;
  const { covers, minPrice, ownerAvatarUrl } = picture;
  const renaming = useUpdateShareCollectionTitle();
  const { title, rename } = useRename({
    id,
    title: collection.title,
    write: renaming,
    failureText: _('3ac5-F' /* Failed to save title, please try again later */),
  });
  // The press that sends it may be the one that ends the editing of the title.
  const newestTitle = useNewest(title);
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  const [isPosterOpen, setIsPosterOpen] = useState(false);
  const [cover] = useState(createPoster);

  useEffect(() => {
    if (!visible) return;
    void prefetchShareImages(covers, ['poster', 'share-card']);
    void prefetchShareImages([ownerAvatarUrl], 'poster');
  }, [visible, covers, ownerAvatarUrl]);

  const sendCard = (scene: WeChatScene) =>
    shareMiniProgram(
      {
        what: 'cart collection',
        path: `/pages/share/cart/index?id=${id}`,
        webpageUrl: shareUrl,
        title: `${pickPhrase(PHRASES)}「${newestTitle()}」`,
        thumbnail: () => cover.capture('jpg'),
      },
      scene,
    );
  const heading = _('X_wLDf' /* Share with friends */);
  const fields = { ...picture, title, itemCount, shareUrl };
  return (
    <>
      <BottomSheet
        accessibilityLabel={heading}
        floatingAccessory={(sheetTop) => (
          <AboveSheet sheetTop={sheetTop}>
            <View aria-hidden importantForAccessibility="no-hide-descendants" pointerEvents="none">
              <CollectionPoster {...fields} width={posterWidth} />
            </View>
          </AboveSheet>
        )}
        onClose={onClose}
        onDismissed={onDismissed}
        visible={visible}
      >
        <SheetHeader
          description={_('pBVXAA' /* {itemCount} items */, { itemCount })}
          onClose={onClose}
          title={heading}
        />
        <TitleEditor
          isSaving={renaming.isPending}
          label={_('64GJHG' /* Collection title */)}
          maxLength={COLLECTION_TITLE_MAX_LENGTH}
          onSubmit={(wanted) => void rename(wanted)}
          title={title}
        />
        <ShareChannelRow
          actions={{
            wechat: () => closeThen(() => sendCard('session')),
            moments: () => closeThen(() => sendCard('timeline')),
            system: () =>
              closeThen(() =>
                shareLinkViaSystem({
                  url: shareUrl,
                  message: newestTitle(),
                  dialogTitle: _('jdH61u' /* Shared cart */),
                }),
              ),
          }}
          announces={false}
        />
        <ShareToolRow>
          <ToolButton
            icon={LinkSimpleIcon}
            label={_('xLz7N-' /* Copy link */)}
            onPress={() => closeThen(() => copyLink(shareUrl, 'Copy share link failed'))}
          />
          <ToolButton
            icon={ImageIcon}
            label={_('3cH9w_' /* Poster */)}
            onPress={() => closeThen(() => setIsPosterOpen(true))}
          />
        </ShareToolRow>
      </BottomSheet>
      <HiddenPoster>
        <PosterView poster={cover}>
          <CollectionCardCover
            covers={covers}
            itemCount={itemCount}
            minPrice={minPrice}
            title={title}
            width={COVER_WIDTH}
          />
        </PosterView>
      </HiddenPoster>
      <CollectionPosterSheet
        fields={fields}
        onClose={() => setIsPosterOpen(false)}
        visible={isPosterOpen}
      />
    </>
  );
}
