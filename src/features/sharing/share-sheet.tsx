import { useLingui } from '@lingui/react';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { LinkSimpleIcon } from 'phosphor-react-native/src/icons/LinkSimple';
import { useEffect, useState } from 'react';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { SheetHeader } from '@/components/ui/sheet-header';
import { ToolButton } from '@/components/ui/tool-button';
import type { ProductImage } from '@/features/product/data/schema';
import { useUpdateProductTitle } from '@/features/product/managed/mutations';
import { useNewest } from '@/lib/use-newest';

import { AboveSheet } from './above-sheet';
import { createPoster, HiddenPoster, PosterView } from './poster/poster';
import { PosterCard } from './poster/poster-card';
import { getPosterImages, PosterSheet } from './poster/poster-sheet';
import { ProductPreview } from './product-preview';
import { saveToPhotos } from './save-to-photos';
import { ShareChannelRow, ShareToolRow } from './share-channels';
import { prefetchShareImages } from './share-images';
import { TitleEditor } from './title-editor';
import { useRename } from './use-rename';
import { getProductUrl, useShare } from './use-share';

const PRODUCT_TITLE_MAX_LENGTH = 200;
const POSTER_WIDTH = 300;

type ShareSheetProps = {
  visible: boolean;
  onClose: () => void;
  productId: string;
  title: string;
  /** Empty for a product without pictures. */
  imageUrl: string;
  /** Without the currency. */
  displayPrice: string;
  images: ProductImage[];
  /** Owners can rename the product on the way. */
  isOwner?: boolean;
};

/** Sends a product on: as a card, a link or a poster. */
export function ShareSheet(props: ShareSheetProps) {
  const { visible, onClose, productId, imageUrl, displayPrice, images, isOwner = false } = props;
  const { _ } = useLingui();
  const renaming = useUpdateProductTitle();
  const { title, rename } = useRename({
    id: productId,
    title: props.title,
    write: renaming,
    failureText: _('d34r78' /* Couldn't save the name. … */),
  });
  // The press that sends it may be the one that ends the editing of the title.
  const share = useNewest(useShare({ productId, title, imageUrl }));
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  const [isChoosingPoster, setIsChoosingPoster] = useState(false);
  const [quickPoster] = useState(createPoster);

  // The poster costs memory, and nothing can ask for it before the sheet was open.
  const [wasOpened, setWasOpened] = useState(false);
  if (visible && !wasOpened) setWasOpened(true);
  useEffect(() => {
    if (visible) void prefetchShareImages([imageUrl], 'poster');
  }, [visible, imageUrl]);

  const savePoster = () =>
    saveToPhotos(() => quickPoster.capture(), { failure: 'Quick save poster failed' });
  const showPosters = () => {
    // Without one, the sheet would open by itself as soon as the product gets a picture.
    if (getPosterImages(images).length > 0) setIsChoosingPoster(true);
  };

  const heading = _('8Apk-g' /* Share */);
  return (
    <>
      <BottomSheet
        accessibilityLabel={heading}
        floatingAccessory={(sheetTop) => (
          <AboveSheet sheetTop={sheetTop}>
            <ProductPreview
              displayPrice={displayPrice}
              imageUrl={imageUrl}
              onSavePoster={savePoster}
              title={title}
            />
          </AboveSheet>
        )}
        onClose={onClose}
        onDismissed={onDismissed}
        visible={visible}
      >
        <SheetHeader onClose={onClose} title={heading} />
        {isOwner && (
          <TitleEditor
            isSaving={renaming.isPending}
            label={_('TwnO38' /* Product name */)}
            maxLength={PRODUCT_TITLE_MAX_LENGTH}
            onSubmit={(wanted) => void rename(wanted)}
            title={title}
          />
        )}
        <ShareChannelRow
          actions={{
            wechat: () => closeThen(() => share().shareToWechat()),
            moments: () => closeThen(() => share().shareToMoments()),
            system: () => closeThen(() => share().shareViaSystem()),
          }}
        />
        <ShareToolRow>
          <ToolButton
            icon={LinkSimpleIcon}
            label={_('xLz7N-' /* Copy link */)}
            onPress={() => closeThen(() => share().copyLink())}
          />
          <ToolButton
            icon={ImageIcon}
            label={_('3cH9w_' /* Poster */)}
            onPress={() => closeThen(showPosters)}
          />
        </ShareToolRow>
      </BottomSheet>
      {wasOpened && imageUrl !== '' && (
        <HiddenPoster>
          <PosterView poster={quickPoster}>
            <PosterCard
              displayPrice={displayPrice}
              imageUrl={imageUrl}
              productUrl={getProductUrl(productId)}
              title={title}
              width={POSTER_WIDTH}
            />
          </PosterView>
        </HiddenPoster>
      )}
      <PosterSheet
        displayPrice={displayPrice}
        images={images}
        onClose={() => setIsChoosingPoster(false)}
        productId={productId}
        title={title}
        visible={isChoosingPoster}
      />
    </>
  );
}
