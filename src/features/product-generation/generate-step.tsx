import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { useEffect, useEffectEvent } from 'react';
import { useWindowDimensions, View } from 'react-native';
import Animated, {
  FadeIn,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';

import { Icon } from '@/components/ui/icon';
import { LiveRegion } from '@/components/ui/live-region';
import { MOTION_TOKENS, SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { getViewerId } from '@/data/session';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useCatalog } from '@/features/product/catalog-metadata';
import { useCreationRun } from '@/features/quick-design/creation-run';
import type { GenerationStatus } from '@/features/quick-design/design-document';
import { useDesignStore } from '@/features/quick-design/design-store';
import { useMockupSources } from '@/features/quick-design/mockup-sources/queries';
import { usePrintCombo } from '@/features/quick-design/templates/use-print-combo';

import { BlurredHero, selectGenerationHeroImageUri } from './generation-hero';
import {
  GENERATION_STAGE_COUNT,
  getGenerationProgress,
  getUploadProgressPercent,
} from './generation-progress';
import { ProductGenerationErrorState } from './product-generation-error-state';
import { useDefaultProductTitle } from './product-title';
import { failureMessage, startCreation } from './start-creation';
import { useUploadCounter } from './upload-counter';
import { EASE, useGenerationBar } from './use-generation-bar';

type GenerateStepProps = {
  /** Back to the confirm step. */
  onBack: () => void;
};

/** Makes the product of the open design, and shows how far it is. */
export function GenerateStep({ onBack }: GenerateStepProps) {
  const status = useDesignStore(({ generationStatus }) => generationStatus);
  const error = useDesignStore((design) => design.error);
  useCreationStart(status);
  if (status !== 'error') return <Progress status={status} />;
  const retry = () => useDesignStore.setState({ generationStatus: 'idle', error: null });
  return (
    <ProductGenerationErrorState
      message={error || failureMessage(null)}
      onBack={onBack}
      onRetry={retry}
    />
  );
}

/** Begins as soon as the user is signed in, and no other product is being made. */
function useCreationStart(status: GenerationStatus): void {
  const gate = useAuthActionGate('/quick-design');
  const { categories, isLoading } = useCatalog();
  const { title: defaultTitle } = useDefaultProductTitle();
  const { effectiveKey: comboKey } = usePrintCombo();
  const isBusy = useCreationRun() !== null;
  const start = useEffectEvent(() => {
    gate.run(() => {
      const { selectedCategory } = useDesignStore.getState();
      const category = categories.find(({ slug }) => slug === selectedCategory);
      const skuCategory = category?.key ?? 'UNKNOWN';
      const userId = getViewerId();
      if (userId) void startCreation({ userId, comboKey, skuCategory, defaultTitle });
    });
  });
  const isDue = status === 'idle' && !isBusy && !isLoading;
  useEffect(() => {
    if (isDue) start();
  }, [isDue, gate.status]);
}

const BLUR = { most: 18, least: 3 };

function Progress({ status }: { status: GenerationStatus }) {
  const { _ } = useLingui();
  const { percent, displayedStep, isCompleted } = useGenerationBar(status);
  const uploads = useUploadCounter();
  const { width: windowWidth } = useWindowDimensions();
  const width = windowWidth - 2 * SPACING_TOKENS.sectionGap;
  const known = getGenerationProgress(status).percent;

  const blurSigma = useSharedValue<number>(BLUR.most);
  const scale = useSharedValue(0.94);
  useEffect(() => {
    const timing = { duration: MOTION_TOKENS.transition, easing: EASE };
    const part = known / 100;
    const blur = isCompleted ? 0 : Math.max(BLUR.most * (1 - part) ** 2, BLUR.least);
    blurSigma.set(withTiming(blur, timing));
    scale.set(
      isCompleted
        ? withSpring(1, { duration: 400, dampingRatio: 1 })
        : withTiming(0.94 + 0.05 * part, timing),
    );
  }, [blurSigma, scale, known, isCompleted]);
  const grow = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  const fill = useAnimatedStyle(() => ({ width: `${percent.get()}%` }));

  const isUploading = status === 'uploading-effects';
  // The bar is still on its way to the end.
  const shown = status === 'done' && !isCompleted ? 'creating-product' : status;
  const text = useStatusText(shown);
  const now = isCompleted
    ? 100
    : isUploading
      ? getUploadProgressPercent(uploads.completed, uploads.total)
      : Math.min(known, 99);
  return (
    <View className="flex-1 items-center justify-center gap-6">
      <Animated.View className="overflow-hidden rounded-card" style={grow}>
        <BlurredHero
          blurSigma={blurSigma}
          height={width * 1.15}
          imageUri={useHeroImage()}
          width={width}
        />
        {isCompleted && (
          <Animated.View
            // In the corner, so that the print stays in sight.
            className="absolute right-4 bottom-4 size-16 items-center justify-center rounded-full bg-control-brand"
            entering={FadeIn.duration(MOTION_TOKENS.transition)}
          >
            <Icon as={CheckIcon} className="text-control-on-brand" size={32} weight="bold" />
          </Animated.View>
        )}
      </Animated.View>
      <LiveRegion
        accessibilityLabel={_('T-COBT' /* Creating the product */)}
        accessibilityValue={{ min: 0, max: 100, now, text }}
        accessible
        className="w-full gap-3 px-page-gutter"
        role="progressbar"
        testID="generation-progress"
      >
        <View className="flex-row items-center gap-3">
          <Animated.View
            key={shown}
            className="flex-1"
            entering={FadeIn.duration(MOTION_TOKENS.transition)}
          >
            <Typography weight="semibold">{text}</Typography>
          </Animated.View>
          <Typography className="text-sm text-content-brand" weight="medium">
            {isUploading && uploads.total > 0
              ? _('wSenQx' /* {completed} of {total} images */, uploads)
              : _('W2bVlD' /* Step {displayedStep} of {GENERATION_STAGE_COUNT} */, {
                  displayedStep,
                  GENERATION_STAGE_COUNT,
                })}
          </Typography>
        </View>
        <View className="h-1.5 overflow-hidden rounded-full bg-muted-surface">
          <Animated.View className="h-full rounded-full bg-control-brand" style={fill} />
        </View>
        {/* As high as both lines, or the picture would move at the end. */}
        <View className="min-h-9">
          <Typography color="muted" type="body-xs">
            {isCompleted
              ? _('iGNLWk' /* Opening your product */)
              : _('e1T1Eq' /* This takes about a minute */)}
          </Typography>
          {!isCompleted && (
            <Typography className="text-xs text-tertiary-foreground">
              {_('OZMAm8' /* Your design is saved in your drafts */)}
            </Typography>
          )}
        </View>
      </LiveRegion>
    </View>
  );
}

function useStatusText(status: GenerationStatus): string {
  const { _ } = useLingui();
  switch (status) {
    case 'uploading-effects':
      return _('aRkVfe' /* Uploading images */);
    case 'generating-factory':
      return _('cuKdrF' /* Making the print file */);
    case 'creating-product':
      return _('J-rwGY' /* Creating the product */);
    case 'done':
      return _('z9QDBH' /* Your product is ready */);
    case 'error':
      return _('a_C-VJ' /* Couldn't create the product */);
    default:
      return _('pze0y6' /* Preparing your design */);
  }
}

function useHeroImage(): string | null {
  const category = useDesignStore(({ selectedCategory }) => selectedCategory);
  const selectedColors = useDesignStore(({ selectedProductColors }) => selectedProductColors);
  const productRenderUrls = useDesignStore((design) => design.productRenderUrls);
  const mockupPreviewUrls = useDesignStore((design) => design.mockupPreviewUrls);
  const { data: sources } = useMockupSources(category);
  const { surfaces: printedSurfaces } = usePrintCombo();
  return selectGenerationHeroImageUri({
    sources,
    printedSurfaces,
    selectedColors,
    productRenderUrls,
    mockupPreviewUrls,
  });
}
