import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { useRef, useState } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { SheetHeader } from '@/components/ui/sheet-header';
import { SnappingScroller, type SnappingScrollerHandle } from '@/components/ui/snapping-scroller';
import { Spinner } from '@/components/ui/spinner';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { shortColorName } from '@/features/quick-design/templates/template-colors';
import type { TemplateColor } from '@/features/quick-design/templates/schema';

type PreviewPagesProps = {
  /** One page for each. */
  flatSources: MockupSource[];
  colors: TemplateColor[];
};

type MockupPreviewSheetProps = PreviewPagesProps & { visible: boolean; onClose: () => void };

/** The design on photographs of the product. Each is shown without it until its preview is there. */
export function MockupPreviewSheet({ visible, onClose, ...pages }: MockupPreviewSheetProps) {
  const { _ } = useLingui();
  const set = pages.flatSources.map(({ side, id }) => `${side}:${id}`).join('|');
  const title = _('n6UzmI' /* On the product */);
  return (
    <BottomSheet accessibilityLabel={title} handle onClose={onClose} visible={visible}>
      <SheetHeader crossSize={22} onClose={onClose} title={title} />
      {/* Another side begins with its own first page. */}
      <PreviewPages key={set} {...pages} />
    </BottomSheet>
  );
}

function PreviewPages({ flatSources, colors }: PreviewPagesProps) {
  const { width, height } = useWindowDimensions();
  const pageWidth = width - SPACING_TOKENS.pageGutter;
  // On a tablet or an open folding phone, the page would reach below the screen.
  const pageHeight = Math.round(Math.min(pageWidth * 1.15, height * 0.7));
  const previews = useDesignStore((design) => design.mockupPreviewUrls);
  const scroller = useRef<SnappingScrollerHandle>(null);
  const [page, setPage] = useState(0);
  const [opened, setOpened] = useState<string | null>(null);

  const pictures = flatSources.flatMap(({ id }) => {
    const url = previews[id];
    return url ? [{ id, url }] : [];
  });
  const openedAt = pictures.findIndex(({ id }) => id === opened);
  const color = flatSources[page]?.color ?? '';
  const named = colors.find(({ colorIdentifier }) => colorIdentifier === color);
  const label = shortColorName(named?.displayName || color);
  const count = flatSources.length;
  return (
    <View
      className="mb-3.5 self-center overflow-hidden rounded-card-compact bg-muted-surface"
      style={{ width: pageWidth, height: pageHeight }}
    >
      <SnappingScroller
        ref={scroller}
        itemSize={pageWidth}
        onIndexChange={setPage}
        testID="mockup-preview-list"
      >
        {flatSources.map((source) => (
          <PreviewPage
            key={source.id}
            height={pageHeight}
            onPress={() => setOpened(source.id)}
            source={source}
            url={previews[source.id]}
          />
        ))}
      </SnappingScroller>
      {page > 0 && (
        <ArrowButton dir="back" onPress={() => scroller.current?.scrollToIndex(page - 1)} />
      )}
      {page < count - 1 && (
        <ArrowButton dir="forward" onPress={() => scroller.current?.scrollToIndex(page + 1)} />
      )}
      <View className="absolute inset-x-0 bottom-3 items-center gap-2" pointerEvents="none">
        {label !== '' && (
          <View className="rounded-full bg-black/45 px-3 py-1">
            <Typography className="text-xs text-white" weight="medium">
              {count > 1 ? `${label}  ·  ${page + 1}/${count}` : label}
            </Typography>
          </View>
        )}
        {count > 1 && (
          <View className="flex-row gap-1.5">
            {flatSources.map(({ id }, index) => (
              <View
                key={id}
                className={cn(
                  'h-1.5 rounded-full bg-white',
                  index === page ? 'w-4' : 'w-1.5 opacity-45',
                )}
              />
            ))}
          </View>
        )}
      </View>
      <ImageViewerModal
        images={pictures}
        initialIndex={Math.max(0, openedAt)}
        onClose={() => setOpened(null)}
        visible={openedAt >= 0}
      />
    </View>
  );
}

type PreviewPageProps = {
  source: MockupSource;
  url?: string;
  height: number;
  onPress: () => void;
};

function PreviewPage({ source, url, height, onPress }: PreviewPageProps) {
  const { _ } = useLingui();
  const { side, id, imageUrl } = source;
  const key = `${side}:${id}:${url ? `composite:${url}` : `base:${imageUrl}`}`;
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(key);
  return (
    <Pressable
      accessibilityLabel={_('wadtVl' /* View full screen */)}
      disabled={!url}
      onPress={onPress}
      role="button"
      style={{ height }}
    >
      <Image
        className="size-full"
        contentFit="contain"
        imageDelivery="detail"
        onError={onErrored}
        onLoad={onLoaded}
        // The same for photo and preview, so that one stays until the other has loaded.
        recyclingKey={`${side}:${id}#${attempt}`}
        source={url ?? imageUrl}
        testID={`mockup-preview-image-${id}`}
        transition={0}
      />
      {!url && (
        <View
          className="absolute inset-0 items-center justify-center"
          pointerEvents="none"
          testID={`mockup-preview-loading-${id}`}
        >
          <Spinner size="lg" />
        </View>
      )}
    </Pressable>
  );
}

function ArrowButton({ dir, onPress }: { dir: 'back' | 'forward'; onPress: () => void }) {
  const { _ } = useLingui();
  const isBack = dir === 'back';
  return (
    <View
      className={cn('absolute inset-y-0 justify-center', isBack ? 'left-2' : 'right-2')}
      pointerEvents="box-none"
    >
      <Pressable
        accessibilityLabel={
          isBack ? _('wR6dXn' /* Previous image */) : _('hC9yTb' /* Next image */)
        }
        className="size-9 items-center justify-center rounded-full bg-black/35 active:opacity-pressed"
        hitSlop={8}
        onPress={onPress}
        role="button"
        testID={`mockup-preview-${dir}-button`}
      >
        <Icon as={isBack ? CaretLeftIcon : CaretRightIcon} color="white" size={18} />
      </Pressable>
    </View>
  );
}
