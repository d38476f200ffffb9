import { useLingui } from '@lingui/react';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { createContext, type ReactNode, use } from 'react';
import { Pressable, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { Skeleton } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { TileImage } from '@/components/ui/tile-image';
import { Typography } from '@/components/ui/typography';

import { PICKER_COLUMNS } from './picker-layout';

/** The picture that is being taken over. As a property of the tiles, it would draw each of them anew. */
export const ProcessingContext = createContext<string | null>(null);
/** Whether anything is being taken over. */
export const BusyContext = createContext(false);

type PickerTileProps = {
  id: string;
  accessibilityLabel: string;
  onPress: () => void;
  children: ReactNode;
};

/** One square of a grid. */
export function PickerTile({ id, accessibilityLabel, onPress, children }: PickerTileProps) {
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel}
      className="mx-1 mb-2 aspect-square overflow-hidden rounded-md bg-muted-surface active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      {children}
      <Processing id={id} />
    </Pressable>
  );
}

function Processing({ id }: { id: string }) {
  if (use(ProcessingContext) !== id) return null;
  return (
    <View className="absolute inset-0 items-center justify-center bg-overlay-scrim">
      <Spinner colorToken="--color-media-foreground" />
    </View>
  );
}

/**
 * A picture that is loaded again when it fails or takes too long. Until it shows, there is the plain
 * ground of its tile: a list draws more of these in a second than of anything else.
 */
export function PickerThumbnail({ id, uri }: { id: string; uri: string }) {
  const baseKey = `${id}:${uri}`;
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(baseKey);
  return (
    <TileImage
      allowDownscaling
      autoplay={false}
      fallback={<FailedThumbnail />}
      imageDelivery="card"
      onDisplay={onLoaded}
      onError={onErrored}
      recyclingKey={`${baseKey}#${attempt}`}
      source={uri}
      testID="image-library-thumbnail"
      transition={0}
    />
  );
}

const FailedThumbnail = () => (
  <View
    aria-hidden
    className="size-full items-center justify-center"
    testID="image-library-thumbnail-error"
  >
    <Icon as={ImageIcon} className="text-muted-foreground" size={24} />
  </View>
);

type PickerErrorProps = {
  icon: IconGlyph;
  title: string;
  description?: string;
  retryLabel: string;
  onRetry: () => unknown;
};

export function PickerError({ icon, title, description, retryLabel, onRetry }: PickerErrorProps) {
  const { _ } = useLingui();
  return (
    <EmptyState className="py-8" isOnCard description={description} icon={icon} title={title}>
      <Button
        accessibilityLabel={retryLabel}
        onPress={() => void onRetry()}
        size="sm"
        variant="brand"
      >
        {_('hbgBMb' /* Try again */)}
      </Button>
    </EmptyState>
  );
}

/** Tells below or above a grid what is missing, with another try. */
export function PickerNotice({
  text,
  retryText,
  retryLabel,
  disabled = false,
  onRetry,
}: {
  text: string;
  retryText?: string;
  retryLabel?: string;
  disabled?: boolean;
  onRetry: () => unknown;
}) {
  const { _ } = useLingui();
  return (
    <View className="items-center gap-2 px-1 pt-1 pb-4">
      <Typography align="center" color="muted" type="body-sm">
        {text}
      </Typography>
      <Button
        accessibilityLabel={retryLabel}
        disabled={disabled}
        onPress={() => void onRetry()}
        size="sm"
        variant="secondary"
      >
        {retryText ?? _('h7Den0' /* Try again */)}
      </Button>
    </View>
  );
}

export function PickerLoading({ text }: { text: string }) {
  return (
    <View className="-mx-1">
      <Typography align="center" className="py-3" color="muted" type="body-sm">
        {text}
      </Typography>
      <PickerSkeletonRows rows={4} />
    </View>
  );
}

export function PickerSkeletonRows({ rows }: { rows: number }) {
  return (
    <View aria-hidden className="flex-row flex-wrap" testID="image-library-loading-grid">
      {Array.from({ length: rows * PICKER_COLUMNS }, (_item, index) => (
        <View key={index} className="w-1/3 px-1 pb-2">
          <Skeleton className="aspect-square w-full" variant="none" />
        </View>
      ))}
    </View>
  );
}
