import { useLingui } from '@lingui/react';
import { Blur, Canvas, Image } from '@shopify/react-native-skia';
import { View } from 'react-native';
import Animated, { FadeIn, type SharedValue } from 'react-native-reanimated';

import { Spinner } from '@/components/ui/spinner';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useHeldPicture } from '@/features/pictures/use-held-picture';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { normalized } from '@/lib/normalized';

type HeroChoice = {
  sources: MockupSource[] | undefined;
  printedSurfaces: string[];
  selectedColors: string[];
  productRenderUrls: Record<string, string>;
  mockupPreviewUrls: Record<string, string>;
};

/** The best picture there is of the product: of its first side in its first colour. */
export function selectGenerationHeroImageUri({
  sources = [],
  printedSurfaces,
  selectedColors,
  productRenderUrls,
  mockupPreviewUrls,
}: HeroChoice): string | null {
  const sides = printedSurfaces.map(normalized);
  const colors = selectedColors.map(normalized);
  const rankOf = ({ side, color }: MockupSource) =>
    sides.indexOf(normalized(side)) * colors.length + colors.indexOf(normalized(color));
  const candidates = sources
    .filter(
      ({ side, color, target_quad }) =>
        target_quad && sides.includes(normalized(side)) && colors.includes(normalized(color)),
    )
    .sort((one, other) => rankOf(one) - rankOf(other));
  for (const kind of ['flat', 'model']) {
    const ofKind = candidates.filter((source) => source.kind === kind);
    for (const urls of [productRenderUrls, mockupPreviewUrls]) {
      const found = ofKind.find(({ id }) => urls[id]);
      if (found) return urls[found.id] ?? null;
    }
  }
  return null;
}

type BlurredHeroProps = {
  imageUri: string | null;
  width: number;
  height: number;
  blurSigma: SharedValue<number>;
};

export function BlurredHero({ imageUri, width, height, blurSigma }: BlurredHeroProps) {
  const { _ } = useLingui();
  const picture = useHeldPicture(imageUri ?? '');
  if (!picture) {
    return (
      <View
        className="items-center justify-center gap-3 bg-muted-surface"
        style={{ width, height }}
      >
        <Spinner colorToken="--color-content-brand" size="sm" />
        <Typography color="muted" type="body-sm">
          {_('EyH-P6' /* Preparing product preview */)}
        </Typography>
      </View>
    );
  }
  return (
    <Animated.View entering={FadeIn.duration(MOTION_TOKENS.transition)}>
      <Canvas style={{ width, height }}>
        <Image fit="cover" height={height} image={picture.image} width={width} x={0} y={0}>
          <Blur blur={blurSigma} mode="clamp" />
        </Image>
      </Canvas>
    </Animated.View>
  );
}
