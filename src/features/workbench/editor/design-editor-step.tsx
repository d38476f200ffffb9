import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { EyeIcon } from 'phosphor-react-native/src/icons/Eye';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { WarningIcon } from 'phosphor-react-native/src/icons/Warning';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { useEffect, useRef, useState } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';

import { AppBarAction } from '@/components/ui/app-bar';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { PortalHost } from '@/components/ui/portal';
import { Skeleton } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { TitleBar } from '@/components/ui/title-bar';
import { APP_BAR_LAYOUT, MOTION_TOKENS, SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useKept } from '@/data/use-kept';
import {
  openCreationAssetLibrary,
  useCreationPresentationActive,
} from '@/features/creation/creation-session-store';
import { EditorHistoryControls } from '@/features/image-tools/editor-canvas-actions';
import {
  completeGuide,
  completeGuideStep,
  resumeGuide,
  suspendGuide,
  useActiveGuideKey,
  useGuideAnchor,
  usePageGuide,
} from '@/features/onboarding/guides/guides';
import {
  registerCanvasThumbnailCapture,
  useDesignStore,
} from '@/features/quick-design/design-store';
import { getPrintAreaConfig } from '@/features/quick-design/geometry';
import { useMockupSources } from '@/features/quick-design/mockup-sources/queries';
import type { Side } from '@/features/quick-design/sides';
import { useProductTemplate } from '@/features/quick-design/templates/queries';
import type { CanvasConfig, ProductTemplate } from '@/features/quick-design/templates/schema';
import {
  colorSortPriority,
  resolveTemplateColor,
} from '@/features/quick-design/templates/template-colors';
import { usePrintCombo } from '@/features/quick-design/templates/use-print-combo';
import { getLogger } from '@/lib/logger';

import { type CanvasSafetyState, DesignCanvas } from '../canvas/design-canvas';
import type { DesignCanvasHandle } from '../canvas/use-canvas-handle';
import { MockupPreviewSheet } from './mockup-preview-sheet';
import { PrintComboBar } from './print-combo-bar';
import { ProductRail } from './product-rail';
import { ProductWorkbenchDock } from './product-workbench-dock';
import { useMockupPreview } from './use-mockup-preview';

const logger = getLogger('EDITOR');

type DesignEditorStepProps = {
  bottomInset: number;
  onClose: () => void;
  onPreviewProduct: () => void;
};

/** Where pictures are laid onto the product. */
export function DesignEditorStep({
  bottomInset,
  onClose,
  onPreviewProduct,
}: DesignEditorStepProps) {
  const { _ } = useLingui();
  const category = useDesignStore(({ selectedCategory }) => selectedCategory);
  const isEmpty = useDesignStore(
    ({ instancesBySide, activeSide }) => instancesBySide[activeSide].length === 0,
  );
  // Without the measures of the product, no picture of it can be drawn.
  const isMeasured = useDesignStore(({ _canvasLayout }) => _canvasLayout !== null);
  const { data, errorUpdateCount } = useProductTemplate(category);
  // What is filled in here stays while its user signs in again.
  const kept = useKept(data);
  const template = data ?? (kept?.slug === category ? kept : undefined);
  // It is asked for again by itself. Meanwhile, the screen goes on saying that it has failed.
  const isLoading = !template && errorUpdateCount === 0;
  const canvasConfig = template?.canvasConfig;
  return (
    <>
      <ProductWorkbenchHeader
        onClose={onClose}
        onPreviewProduct={onPreviewProduct}
        previewDisabled={isEmpty || !canvasConfig || !isMeasured}
      />
      {isLoading ? (
        <LoadingEditor />
      ) : canvasConfig ? (
        <Editor bottomInset={bottomInset} canvasConfig={canvasConfig} template={template} />
      ) : (
        <>
          <View className="flex-1 items-center justify-center">
            <Typography color="muted">{_('eJ7mKf' /* Template load failed */)}</Typography>
          </View>
          {/* The design waits on the products before, and this is the way back to it. */}
          <View
            className="border-t border-border bg-card pt-4"
            style={{ paddingBottom: Math.max(bottomInset, SPACING_TOKENS.panelInset) }}
          >
            <ProductRail />
          </View>
        </>
      )}
    </>
  );
}

type ProductWorkbenchHeaderProps = {
  onClose: () => void;
  onPreviewProduct: () => void;
  previewDisabled: boolean;
};

/** There, the title would be cut between its two buttons. */
const NARROW_PHONE = 360;

function ProductWorkbenchHeader({
  onClose,
  onPreviewProduct,
  previewDisabled,
}: ProductWorkbenchHeaderProps) {
  const { _ } = useLingui();
  const { width } = useWindowDimensions();
  return (
    <TitleBar
      leading={
        <AppBarAction
          accessibilityLabel={_('6vIe3E' /* Close product workbench */)}
          onPress={onClose}
          variant="secondary"
        >
          <Icon as={CaretLeftIcon} size={APP_BAR_LAYOUT.actionIconSize} />
        </AppBarAction>
      }
      title={_('-5Hq_A' /* Product Workbench */)}
      titleClassName={cn(width < NARROW_PHONE && 'text-sm')}
      trailing={
        <Button disabled={previewDisabled} hitSlop={4} onPress={onPreviewProduct} size="sm">
          {_('4uRyNg' /* Next */)}
        </Button>
      }
    />
  );
}

function LoadingEditor() {
  const { _ } = useLingui();
  return (
    <>
      <View className="flex-row justify-end px-page-gutter py-1">
        <View className="min-h-9 justify-center rounded-full bg-muted-surface px-4">
          <Typography className="text-sm text-muted-foreground" weight="medium">
            {_('yIKtZz' /* Front side */)}
          </Typography>
        </View>
      </View>
      <View className="h-7" />
      <View className="flex-1">
        <Skeleton className="flex-1 rounded-none" />
        <View className="absolute inset-0 items-center justify-center">
          <Spinner size="lg" />
        </View>
      </View>
      <View className="h-40 border-t border-border" />
    </>
  );
}

const NONE: never[] = [];

type EditorProps = { bottomInset: number; template: ProductTemplate; canvasConfig: CanvasConfig };

function Editor({ bottomInset, template, canvasConfig }: EditorProps) {
  const { _ } = useLingui();
  const canvas = useRef<DesignCanvasHandle>(null);
  const side = useDesignStore(({ activeSide }) => activeSide);
  const activeColor = useDesignStore((design) => design.activeColor);
  // Moving a picture changes the design, but nothing here.
  const isEmpty = useDesignStore(({ instancesBySide }) => instancesBySide[side].length === 0);
  const isSelected = useDesignStore(({ instancesBySide, selectedInstanceId }) =>
    instancesBySide[side].some(({ id }) => id === selectedInstanceId),
  );
  const { data: sources = NONE } = useMockupSources(template.slug);
  const { isMultiSurface, surfaces } = usePrintCombo();
  const [safety, setSafety] = useState<CanvasSafetyState>('safe');
  const [isWhole, setWhole] = useState(false);
  const [isPreviewOpen, setPreviewOpen] = useState(false);

  const color = resolveTemplateColor(template, activeColor)?.colorIdentifier ?? null;
  const area = getPrintAreaConfig(canvasConfig, side, color);
  const { physicalPrintWidthCm: width = 1, physicalPrintHeightCm: height = 0 } = area ?? {};
  const presets = template.placementPresets[side] ?? [];
  const photoOf = (shown: Side) =>
    template.draftImages[`${shown}_${color}`] ?? template.draftImages[shown] ?? '';

  useEffect(() => {
    const { setActiveColor, setActiveTemplate } = useDesignStore.getState();
    if (color !== null && color !== activeColor) setActiveColor(color);
    setActiveTemplate(template.slug);
  }, [template, activeColor, color]);
  const [firstSide] = surfaces;
  const isPrinted = surfaces.includes(side);
  useEffect(() => {
    if (!isPrinted && firstSide) useDesignStore.getState().setActiveSide(firstSide);
  }, [isPrinted, firstSide]);
  useEffect(() => {
    registerCanvasThumbnailCapture(() => canvas.current?.captureDraftThumbnail() ?? null);
    return () => registerCanvasThumbnailCapture(null);
  }, []);

  useEffect(() => {
    const { selectedCategory, _historyIndex: historyIndex, _history } = useDesignStore.getState();
    const history = { historyIndex, historyLength: _history.length };
    const details = { selectedCategory, activeColor, activeSide: side, ...history };
    logger.debug('DesignEditorStep render', details);
  });

  const guide = useActiveGuideKey();
  usePageGuide('qd-adjust', { enabled: !isEmpty });
  usePageGuide('qd-print-side', { enabled: !isEmpty && isMultiSurface });
  const adjustAnchor = useGuideAnchor('qd-adjust');
  const flatSources = sources
    .filter((source) => source.side === side && source.kind === 'flat' && source.target_quad)
    .sort((one, other) => colorSortPriority(one.color) - colorSortPriority(other.color));
  return (
    <>
      <MockupPreviews
        capture={(longEdge) => canvas.current?.capturePatternAreaImage(longEdge) ?? null}
        isPaused={isSelected && !isPreviewOpen}
        isWhole={isWhole}
        printAspect={height > 0 ? width / height : 1}
        proof={{ darken: template.cmykDarken ?? 0, lutUrl: template.proofLutUrl }}
        side={side}
        sources={sources}
      />
      <PrintComboBar onSelectionChange={() => completeGuideStep('qd-print-side')} />
      <View className="h-7 items-center justify-center px-page-gutter">
        {!isEmpty && safety !== 'safe' && <SafetyBanner key={safety} state={safety} />}
      </View>
      <View className="flex-1" collapsable={false} {...adjustAnchor}>
        <DesignCanvas
          ref={canvas}
          activeColor={color}
          activeSide={side}
          canvasConfig={canvasConfig}
          emptyOverlay={isEmpty && <UploadPrompt />}
          isPatternTransformGuideActive={guide === 'qd-adjust'}
          onPatternTransformCommit={() => completeGuideStep('qd-adjust')}
          onSafetyStateChange={setSafety}
          onWholeChange={setWhole}
          photoUrls={{ front: photoOf('front'), back: photoOf('back') }}
          placementPresets={presets}
        />
        <View
          className="absolute inset-x-3 bottom-3 flex-row items-end justify-between"
          pointerEvents="box-none"
        >
          {/* Their discs stand level with the button beside them, and as far from the edge. */}
          <View className="-mb-1 -ml-1.5" pointerEvents="box-none">
            <HistoryControls />
          </View>
          <View
            className="shrink flex-row flex-wrap items-end justify-end gap-2"
            pointerEvents="box-none"
          >
            <PortalHost name="product-canvas-actions" />
            <Button
              className="rounded-full"
              disabled={isEmpty}
              hitSlop={4}
              onPress={() => {
                useDesignStore.getState().requestPreview();
                setPreviewOpen(true);
              }}
              size="sm"
              variant="secondary"
            >
              <Icon as={EyeIcon} size={18} />
              <Button.Label>{_('g4jjs-' /* Preview */)}</Button.Label>
            </Button>
          </View>
        </View>
      </View>
      <ProductWorkbenchDock
        bottomInset={bottomInset}
        onApplyPreset={(preset) => canvas.current?.applyPlacementPreset(preset)}
        onFit={() => canvas.current?.fitToArea()}
        onReset={() => canvas.current?.resetPosition()}
        placementDisabled={!isSelected}
        presetPaConfig={area}
        presets={presets}
      />
      <MockupPreviewSheet
        colors={template.colors}
        flatSources={flatSources}
        onClose={() => setPreviewOpen(false)}
        visible={isPreviewOpen}
      />
    </>
  );
}

/** By itself, because it follows each change of the design. */
function MockupPreviews(options: Parameters<typeof useMockupPreview>[0]): null {
  useMockupPreview(options);
  return null;
}

function SafetyBanner({ state }: { state: Exclude<CanvasSafetyState, 'safe'> }) {
  const { _ } = useLingui();
  const isCut = state === 'print-exceeded';
  const color = isCut ? 'text-on-danger-soft' : 'text-on-warning-soft';
  return (
    <Animated.View
      accessibilityLiveRegion="polite"
      className={cn(
        'max-w-full flex-row items-center gap-1 rounded-full px-3 py-1',
        isCut ? 'bg-danger-soft' : 'bg-warning-soft',
      )}
      entering={FadeIn.duration(MOTION_TOKENS.transition)}
      exiting={FadeOut.duration(MOTION_TOKENS.pressOut)}
    >
      <Icon as={isCut ? WarningCircleIcon : WarningIcon} className={color} size={12} />
      <Typography className={cn('shrink text-xs', color)} numberOfLines={1}>
        {isCut
          ? _('J9CqJ-' /* What lies outside the print area is cut off */)
          : _('m1D8MF' /* Close to the edge: it may be cut off */)}
      </Typography>
    </Animated.View>
  );
}

function HistoryControls() {
  const index = useDesignStore(({ _historyIndex }) => _historyIndex);
  const length = useDesignStore(({ _history }) => _history.length);
  /** Undo and redo move the selected picture, so one has to be selected first. */
  const go = (direction: 'undo' | 'redo') => () => {
    const { selectedInstanceId, instancesBySide, activeSide, selectInstance } =
      useDesignStore.getState();
    const instances = instancesBySide[activeSide];
    if (!selectedInstanceId) {
      if (instances.length !== 1) return;
      selectInstance(instances[0]!.id);
    }
    useDesignStore.getState()[direction]();
  };
  return (
    <EditorHistoryControls
      canRedo={index < length - 1}
      canUndo={index > 0}
      onRedo={go('redo')}
      onUndo={go('undo')}
    />
  );
}

/** Fills an empty side. */
function UploadPrompt() {
  const { _ } = useLingui();
  const anchor = useGuideAnchor('qd-upload');
  const guide = useActiveGuideKey();
  const hasDesign = useDesignStore(
    ({ instancesBySide: { front, back } }) => front.length + back.length > 0,
  );
  usePageGuide('qd-upload', { enabled: !hasDesign });
  const isPresenting = useCreationPresentationActive();
  const hasSuspended = useRef(false);
  useEffect(() => {
    if (isPresenting || !hasSuspended.current) return;
    hasSuspended.current = false;
    resumeGuide('qd-upload');
  }, [isPresenting]);
  // The prompt unmounts when a picture is in place, but also when another screen covers it.
  useEffect(
    () => () => {
      const { front, back } = useDesignStore.getState().instancesBySide;
      if (hasSuspended.current && front.length + back.length > 0) completeGuide('qd-upload');
    },
    [],
  );

  const open = () => {
    hasSuspended.current = guide === 'qd-upload';
    if (hasSuspended.current) suspendGuide('qd-upload');
    openCreationAssetLibrary('product-placement');
  };
  return (
    <Pressable
      {...anchor}
      className="size-full items-center justify-center gap-2 active:opacity-pressed"
      collapsable={false}
      onPress={open}
      role="button"
    >
      <View className="size-10 items-center justify-center rounded-full border border-dashed border-foreground/60 bg-card/80">
        <Icon as={PlusIcon} />
      </View>
      <View className="rounded-full bg-card/80 px-2 py-0.5">
        <Typography align="center" className="text-xs" weight="medium">
          {_('2zYfcX' /* Upload artwork */)}
        </Typography>
      </View>
    </Pressable>
  );
}
