/*
 * Builds the step in which a design is seen on product photographs and its colours are chosen. The
 * design store holds the category and the chosen colours; the category selects the template and
 * the mockup sources, and the renderer gives back picture urls by source id. Sources are cut down
 * to the printed sides, put in order and made into cards, of which those in a chosen colour are
 * shown. The image viewer works on the list before that last cut, and falls back to the source's
 * own picture where no render exists.
 */
import { useLingui } from '@lingui/react';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { PaletteIcon } from 'phosphor-react-native/src/icons/Palette';
import { useEffect, useRef, useState } from 'react';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { FlashList } from '@/components/ui/list';
import { LoadError } from '@/components/ui/load-error';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useProductRenders } from '@/features/mockup-renderer/product-renders';
import { sideOf } from '@/features/mockup-renderer/render-queue';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import type { Side } from '@/features/quick-design/sides';
import { useMockupSources } from '@/features/quick-design/mockup-sources/queries';
import { surfaceDisplayName } from '@/features/quick-design/templates/print-combos';
import { shortColorName } from '@/features/quick-design/templates/template-colors';
import { useProductTemplate } from '@/features/quick-design/templates/queries';
import type { TemplateColor } from '@/features/quick-design/templates/schema';
import { usePrintCombo } from '@/features/quick-design/templates/use-print-combo';
import { i18n } from '@/lib/i18n/i18n';
import { normalized } from '@/lib/normalized';

import { CmykInfoSheet } from './cmyk-info-sheet';
import { CARD_GAP, PreviewCard, type PreviewCardItem, PreviewSkeletons } from './preview-card';
import { ProductSettings } from './product-settings';
import { orderMockupsByTemplateColors, useInvalidateStaleMockups } from './stale-mockups';

/**
 * One shared array, since the effect in useFirstSelection depends on the identity of the list: a
 * new [] in each render would run it every time while the template loads.
 */
const NO_COLORS: TemplateColor[] = [];

/** Shows the design on photographs of the product, and asks for its colours and title. */
export function ConfirmStep() {
  const { _ } = useLingui();
  const category = useDesignStore(({ selectedCategory }) => selectedCategory);
  const selected = useDesignStore(({ selectedProductColors }) => selectedProductColors);
  const { data: template } = useProductTemplate(category);
  const { data: sources, isError, refetch } = useMockupSources(category);
  const { surfaces } = usePrintCombo();
  const colors = template?.colors ?? NO_COLORS;
  useInvalidateStaleMockups();
  const { urls } = useProductRenders(template, sources, showUnprintableSide);
  useFirstSelection(colors);
  const [isExplaining, setExplaining] = useState(false);
  // A position in the eligible list, or null while the viewer is closed. Position 0 is a real
  // picture, so visibility is checked against null.
  const [openedAt, setOpenedAt] = useState<number | null>(null);

  // Sources without a target_quad, or on a side outside the current surfaces, are left out. The
  // chosen colours play no part yet, because the viewer takes its pictures from this list.
  const eligible = orderMockupsByTemplateColors(
    (sources ?? []).filter((source) => source.target_quad && surfaces.includes(sideOf(source))),
    colors,
  );
  const chosen = selected.map(normalized);
  const sideName = (side: string) =>
    surfaceDisplayName(template?.surfaces, side) ??
    (side === 'back' ? _('V6nL9t' /* Back side */) : _('yIKtZz' /* Front side */));
  // A colour that the template doesn't list gets a grey swatch and a name made from the source's
  // own colour. resultUrl stays undefined until urls has an entry for the source.
  const toCard = (item: MockupSource, globalIndex: number): PreviewCardItem => {
    const color = colors.find(({ colorIdentifier }) => colorIdentifier === item.color);
    return {
      item,
      globalIndex,
      resultUrl: urls[item.id],
      colorHex: color?.hexValue ?? '#ccc',
      colorName: shortColorName(color?.displayName || item.color),
      sideLabel: sideName(item.side),
    };
  };
  // Cards are made before the filter so that globalIndex counts in the eligible list. With sources
  // in red, blue and green and blue not chosen, the green card is second on screen but keeps index
  // 2, which is its place in the viewer.
  const cards = eligible.map(toCard).filter(({ item }) => chosen.includes(normalized(item.color)));
  return (
    <>
      <View className="flex-row items-baseline justify-between px-4 pt-2">
        <Typography role="heading" weight="bold">
          {_('Bx2IDY' /* Mockup Preview */)}
        </Typography>
        <Typography color="muted" type="body-sm">
          {_('9fb9hw' /* {selectedCount} colors */, { selectedCount: selected.length })}
        </Typography>
      </View>
      <Pressable
        className="flex-row items-center gap-1 px-4 py-2 active:opacity-pressed"
        hitSlop={8}
        onPress={() => setExplaining(true)}
        role="button"
      >
        <Icon as={InfoIcon} className="text-muted-foreground" size={14} />
        <Typography className="text-xs text-muted-foreground">
          {_('mBXZZe' /* Colors as they will be printed. Why do they differ? */)}
        </Typography>
      </Pressable>
      {cards.length > 0 ? (
        <FlashList
          className="flex-1"
          contentContainerStyle={{ paddingHorizontal: 16 - CARD_GAP / 2 }}
          data={cards}
          keyExtractor={({ item }) => item.id}
          numColumns={2}
          renderItem={({ item }) => <PreviewCard card={item} onPress={setOpenedAt} />}
          showsVerticalScrollIndicator={false}
        />
      ) : selected.length > 0 && !sources ? (
        <View className="flex-1 justify-center">
          {isError ? (
            <LoadError onRetry={refetch} title={_('ACUvQ3' /* Loading failed */)} />
          ) : (
            <PreviewSkeletons />
          )}
        </View>
      ) : (
        <View className="flex-1 items-center justify-center gap-3">
          <Icon as={PaletteIcon} className="text-muted-foreground" size={40} />
          <Typography color="muted">{_('A1Mwwv' /* Keep at least one color */)}</Typography>
        </View>
      )}
      <ProductSettings colors={colors} />
      <ImageViewerModal
        images={eligible.map(({ id, imageUrl }) => ({ id, url: urls[id] ?? imageUrl }))}
        initialIndex={openedAt ?? 0}
        onClose={() => setOpenedAt(null)}
        visible={openedAt !== null}
      />
      <CmykInfoSheet onClose={() => setExplaining(false)} visible={isExplaining} />
    </>
  );
}

/** Back on the canvas, a picture that is gone can be deleted. */
function showUnprintableSide(side: Side): void {
  // Read through getState because this runs as a callback outside rendering, where hooks can't be
  // called.
  const { setActiveSide, setStep } = useDesignStore.getState();
  setActiveSide(side);
  setStep('editor');
  showError(i18n._('wPl4cN' /* This image can't be opened */));
}

/** All colours are on sale unless the user has chosen some before, of those that there still are. */
function useFirstSelection(colors: TemplateColor[]): void {
  // Lets the selection be settled once per mount. Without it, a template that is loaded anew could
  // select all colours again after the user had taken them all away.
  const isDone = useRef(false);
  useEffect(() => {
    // An empty list may just mean that the template isn't here yet, so it doesn't use up the one
    // run.
    if (isDone.current || colors.length === 0) return;
    isDone.current = true;
    const { selectedProductColors: chosen } = useDesignStore.getState();
    const all = colors.map(({ colorIdentifier }) => colorIdentifier);
    const left = chosen.filter((color) => all.includes(color));
    // A choice that is still fully on offer is left as it is. Chosen red and blue with red and
    // green on offer gives red; chosen blue alone leaves nothing, so red and green are both
    // selected, as they are for an empty choice.
    if (left.length > 0 && left.length === chosen.length) return;
    // Not the user's own choice, so there is nothing to save.
    useDesignStore.setState({ selectedProductColors: left.length > 0 ? left : all });
  }, [colors]);
}
