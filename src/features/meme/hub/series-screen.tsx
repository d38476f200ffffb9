/*
 * Loads the series named in the route and shows its templates in the shared grid, where a tap
 * opens the maker with the series and template ids. The preview cards are drawn here and report
 * the tapped template back to the screen, which does the navigating. Title and subtitle come from
 * the loaded series, so the title is empty until then.
 */
import { useLingui } from '@lingui/react';
import { PaletteIcon } from 'phosphor-react-native/src/icons/Palette';
import { Pressable, View } from 'react-native';

import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { Typography } from '@/components/ui/typography';
import { selectImageDeliveryPreset } from '@/lib/image-delivery';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';

import { useMemeSeries } from '../queries';
import type { MemeTemplate } from '../schema';
import { MemeGrid } from './meme-grid';

/** The templates of one series. */
export function SeriesScreen() {
  const { _ } = useLingui();
  const { key } = useRouteParams();
  const navigation = useGuardedNavigation();
  const { data: series, isPending, refetch } = useMemeSeries(key);
  // Cards exist only once the series has loaded, so `series?.key` is set by the time this can run.
  const open = ({ id }: MemeTemplate) =>
    navigation.push({
      pathname: '/meme/maker',
      params: { seriesKey: series?.key, templateId: id },
    });
  // Without a key in the route the screen does not count as loading, so the grid shows the failure
  // and not an endless spinner. A series that has loaded without templates becomes an empty list
  // and shows the empty state; an absent series stays undefined and shows the failure.
  return (
    <MemeGrid
      empty={{ icon: PaletteIcon, title: _('h5u0yk' /* The first templates are being drawn */) }}
      failure={{
        title: _('fj7VLu' /* Couldn't load this series */),
        retryLabel: _('YvXpzm' /* Try again */),
        onRetry: refetch,
      }}
      isPending={isPending && Boolean(key)}
      items={series && (series.templates ?? [])}
      renderItem={(template, width) => (
        <TemplateCard onPress={open} template={template} width={width} />
      )}
      subtitle={series?.subtitle}
      testID="meme-series-grid"
      title={series?.title ?? ''}
    />
  );
}

/** Canvas around the preview, on every side. */
const MARGIN = 12;

type TemplateCardProps = {
  template: MemeTemplate;
  width: number;
  onPress: (template: MemeTemplate) => void;
};

/**
 * The canvas is a square as wide as the card, and the preview is fitted whole into a smaller
 * square at its centre, so a preview of another shape is not cropped.
 */
function TemplateCard({ template, width, onPress }: TemplateCardProps) {
  const { id, title, previewUrl } = template;
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(id);
  // A card of 176 leaves 176 - 24 = 152 for the preview. The delivery preset is chosen by this
  // smaller side, not by the card.
  const side = width - 2 * MARGIN;
  return (
    <Pressable
      accessibilityLabel={title}
      className="media-tile active:opacity-pressed"
      onPress={() => onPress(template)}
      role="button"
      style={{ width }}
      testID={`meme-template-card-${id}`}
    >
      <View
        className="items-center justify-center media-tile-media bg-media-preview-canvas"
        style={{ width, height: width }}
      >
        <Image
          accessible={false}
          contentFit="contain"
          imageDelivery={selectImageDeliveryPreset(side)}
          onError={onErrored}
          onLoad={onLoaded}
          recyclingKey={`${id}#${attempt}`}
          source={previewUrl}
          style={{ width: side, height: side }}
        />
      </View>
      <View className="media-tile-content">
        <Typography numberOfLines={1} type="body-xs" weight="medium">
          {title}
        </Typography>
      </View>
    </Pressable>
  );
}
