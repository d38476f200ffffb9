/*
 * Pages through the pictures of a post or work in a frame of one shape, with buttons and dots laid
 * over them, and opens them full screen on a press. `ImmersiveGallery` holds the page at rest and
 * whether the viewer is open; the lit dot and the viewer's first picture follow from that page.
 * Each `Page` tracks its own loading and the shape of its picture. The viewer's list leaves out
 * pages without a URL, so its entries carry their page number to lead back to the right one.
 */
import { useLingui } from '@lingui/react';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import { ImageBrokenIcon } from 'phosphor-react-native/src/icons/ImageBroken';
import { useState } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';

import { AppBarAction } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { usePastDoubleTap } from '@/components/ui/past-double-tap';
import { Skeleton } from '@/components/ui/skeleton';
import { SnappingScroller } from '@/components/ui/snapping-scroller';
import { selectImageDeliveryPreset } from '@/lib/image-delivery';

import { AiDisclosureLabel } from './ai-disclosure-label';
import { resolveDetailGalleryHeight, resolveDetailGalleryWidth } from './gallery-size';

export type DetailImage = {
  /**
   * Without it, the page has no skeleton, picture or fallback, and at most the AI label.
   */
  url?: string | null;
  width?: number | null;
  height?: number | null;
  /** A smaller copy that the phone may have already; it shows until the picture has loaded. */
  preview?: string;
  /** Whatever tells the part that AI had in it. */
  disclosure?: unknown;
};

type ImmersiveGalleryProps = {
  images: readonly DetailImage[];
  onBack: () => void;
  /**
   * Without it there is no More button, and the back button keeps its place at the start of the
   * row.
   */
  onMore?: () => void;
};

/** The pictures at the top of a page, one at a time, and full screen when pressed. */
export function ImmersiveGallery({ images, onBack, onMore }: ImmersiveGalleryProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const width = resolveDetailGalleryWidth(window.width);
  // The height follows from the limited width and not from the window's height: a width of 300
  // gives 400.
  const size = { width, height: resolveDetailGalleryHeight(window.width) };
  // An empty list becomes one blank page. The frame thus keeps its place, and `pages.length - 1`
  // below never falls under 0.
  const pages: readonly DetailImage[] = images.length > 0 ? images : [{}];

  const [restedAt, setRestedAt] = useState(0);
  const [isViewerOpen, setIsViewerOpen] = useState(false);
  // `images` may get shorter while the gallery is mounted. If it rested at page 4 and three pages
  // are left, page 2 counts as current.
  const current = Math.min(restedAt, pages.length - 1);

  // On a list, the second tap of a double tap falls on the picture that comes up.
  const isPastDoubleTap = usePastDoubleTap();
  // Sets the pressed page as the one at rest, because the viewer's `initialIndex` is worked out
  // from `current`.
  const openViewer = (index: number) => {
    if (!isPastDoubleTap()) return;
    setRestedAt(index);
    setIsViewerOpen(true);
  };
  // Places here can differ from page numbers: if page 1 of three has no URL, page 2 is entry 1.
  // The viewer's start is therefore looked up by `page`, and a page that is not found falls back
  // to entry 0. The index in `id` keeps two pages with the same URL apart.
  const viewed = pages.flatMap(({ url, disclosure }, index) =>
    url ? [{ id: `${index}:${url}`, url, disclosure, page: index }] : [],
  );
  // Later siblings lie over earlier ones, so the buttons and dots come after the scroller. The row
  // of buttons is `box-none`: a press between them still reaches the picture.
  return (
    <View className="self-center bg-background" style={size} testID="immersive-gallery">
      <SnappingScroller
        itemSize={width}
        onRest={setRestedAt}
        style={size}
        testID="immersive-gallery-scroll"
      >
        {pages.map((page, index) => (
          <Pressable
            key={`${index}:${page.url}`}
            accessibilityLabel={_('wadtVl' /* View full screen */)}
            accessibilityRole="imagebutton"
            className="size-full"
            onPress={() => openViewer(index)}
            testID={`immersive-gallery-image-${index}`}
          >
            <Page index={index} page={page} size={size} />
          </Pressable>
        ))}
      </SnappingScroller>
      <View
        className="absolute inset-x-0 top-2 flex-row justify-between px-page-gutter"
        pointerEvents="box-none"
        testID="immersive-gallery-overlay"
      >
        <DetailOverlayBackButton onPress={onBack} />
        {onMore && <DetailOverlayMoreButton onPress={onMore} />}
      </View>
      {pages.length > 1 && <PageDots count={pages.length} current={current} />}
      <ImageViewerModal
        images={viewed}
        initialIndex={Math.max(
          0,
          viewed.findIndex(({ page }) => page === current),
        )}
        onClose={() => setIsViewerOpen(false)}
        renderTopAccessory={(index) => <AiDisclosureLabel source={viewed[index]?.disclosure} />}
        visible={isViewerOpen}
      />
    </View>
  );
}

type Size = { width: number; height: number };

/** The place that the whole picture takes up, as far as its size is known. */
function fitInside(frame: Size, { width, height }: DetailImage): Size {
  // A side of 0 counts as unknown too, since dividing by it would give no usable scale.
  if (!width || !height) return frame;
  // The smaller ratio keeps both sides within the frame, to match the picture's `contain` fit. A
  // picture of 600 × 400 in a frame of 300 × 400 has the ratios 0.5 and 1, and so takes up 300 ×
  // 200.
  const scale = Math.min(frame.width / width, frame.height / height);
  return { width: width * scale, height: height * scale };
}

type PageProps = { page: DetailImage; index: number; size: Size };

/**
 * Both states take their first values at mount only. The key of the surrounding `Pressable` holds
 * the URL, so another URL mounts a new `Page`, which starts loading afresh.
 */
function Page({ page, index, size }: PageProps) {
  const { url, preview, disclosure } = page;
  const [isLoading, setIsLoading] = useState(true);
  // Works come without the size of their picture.
  const [shape, setShape] = useState<Pick<DetailImage, 'width' | 'height'>>(page);
  // Serves failure as well as success, or the skeleton would stay beside the fallback.
  const endLoading = () => setIsLoading(false);
  return (
    <>
      {url && isLoading && (
        <View className="absolute inset-0 items-center justify-center">
          <Skeleton className="rounded-none" style={fitInside(size, page)} />
        </View>
      )}
      {url && (
        <Image
          accessible={false}
          className="size-full"
          contentFit="contain"
          fallback={<MissingPicture />}
          imageDelivery={size.width > 0 ? selectImageDeliveryPreset(size.width) : 'detail'}
          onError={endLoading}
          onLoad={({ source }) => {
            // The size reported at loading replaces that of the record, which moves the label's
            // box onto the picture as drawn. Until then, a picture of unknown size has its label
            // in the corner of the whole frame.
            setShape(source);
            endLoading();
          }}
          placeholder={preview}
          placeholderContentFit="contain"
          recyclingKey={`detail-gallery:${url}:${index}`}
          source={url}
        />
      )}
      {/* In the corner of the picture itself: beside it, nobody would know what the words are about. */}
      <View className="absolute inset-0 items-center justify-center" pointerEvents="none">
        <View className="justify-end pb-6 pl-3" style={fitInside(size, shape)}>
          <AiDisclosureLabel source={disclosure} />
        </View>
      </View>
    </>
  );
}

const MissingPicture = () => (
  <View className="size-full items-center justify-center bg-muted-surface">
    <Icon as={ImageBrokenIcon} className="text-muted-foreground" size={32} />
  </View>
);

/**
 * Drawn only when there are at least two pages. It takes no touches, so a swipe that begins on the
 * dots is left to what lies below.
 */
function PageDots({ count, current }: { count: number; current: number }) {
  return (
    <View
      className="absolute bottom-1.5 flex-row gap-1.5 self-center rounded-full bg-media-scrim px-2 py-1"
      pointerEvents="none"
      testID="immersive-gallery-indicators"
    >
      {Array.from({ length: count }, (_, index) => (
        <View
          key={index}
          className={cn(
            'h-1.5 rounded-full',
            index === current ? 'w-4 bg-media-foreground' : 'w-1.5 bg-media-foreground/50',
          )}
          testID={`immersive-gallery-indicator-${index}`}
        />
      ))}
    </View>
  );
}

type OverlayButtonProps = { onPress: () => void };

export const DetailOverlayBackButton = ({ onPress }: OverlayButtonProps) => (
  <BackAction isOnPicture onPress={onPress} />
);

export function DetailOverlayMoreButton({ onPress }: OverlayButtonProps) {
  const { _ } = useLingui();
  return (
    <AppBarAction
      accessibilityLabel={_('yeH-N2' /* More actions */)}
      className="bg-media-scrim"
      onPress={onPress}
    >
      <Icon as={DotsThreeIcon} className="text-media-foreground" size={24} weight="bold" />
    </AppBarAction>
  );
}
