import { useLingui } from '@lingui/react';
import { CaretUpIcon } from 'phosphor-react-native/src/icons/CaretUp';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useEffect, useState } from 'react';
import { type LayoutChangeEvent, Pressable, ScrollView, View } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { ariaState } from '@/components/ui/accessibility-state';
import { Icon } from '@/components/ui/icon';
import { Input } from '@/components/ui/input';
import { MOTION_TOKENS, SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import {
  completeGuideStep,
  useGuideAnchor,
  usePageGuide,
} from '@/features/onboarding/guides/guides';
import { useDesignStore } from '@/features/quick-design/design-store';
import { shortColorName } from '@/features/quick-design/templates/template-colors';
import type { TemplateColor } from '@/features/quick-design/templates/schema';

import { useDefaultProductTitle } from './product-title';

const LONGEST_TITLE = 200;
const SWATCHES = 3;

const move = (duration: number) => ({
  duration,
  easing: Easing.out(Easing.cubic),
  reduceMotion: ReduceMotion.System,
});

/** Title and colours of the product, which open above their summary's row. */
export function ProductSettings({ colors }: { colors: TemplateColor[] }) {
  const { _ } = useLingui();
  const [isExpanded, setExpanded] = useState(false);
  const [wasOpened, setWasOpened] = useState(false);
  usePageGuide('qd-pick-color', { enabled: !isExpanded });
  const anchor = useGuideAnchor('qd-pick-color');
  const progress = useSharedValue(0);
  const turn = useAnimatedStyle(() => ({
    transform: [{ rotate: `${progress.get() * 180}deg` }],
  }));

  const selected = useDesignStore(({ selectedProductColors }) => selectedProductColors);
  const typedTitle = useDesignStore(({ productTitle }) => productTitle);
  const { title: defaultTitle } = useDefaultProductTitle();
  const displayedProductTitle = typedTitle.trim() || defaultTitle;
  const [selectedCount, colorCount] = [selected.length, colors.length];
  const isAll = selectedCount === colorCount;
  const counts = { displayedProductTitle, selectedCount, colorCount };
  const toggle = () => {
    if (!isExpanded) {
      setWasOpened(true);
      completeGuideStep('qd-pick-color');
    }
    setExpanded(!isExpanded);
  };
  return (
    <View className="border-t border-border">
      <Pressable
        {...anchor}
        {...ariaState({ expanded: isExpanded })}
        accessibilityLabel={
          isExpanded
            ? _('JoXC-7' /* Close the product settings */)
            : _('u2aMWt' /* Open the product settings */)
        }
        accessibilityValue={{
          text: isAll
            ? _('7hS1y8' /* {displayedProductTitle}, all {colorCount} colors */, counts)
            : _(
                'iOL2te' /* {displayedProductTitle}, {selectedCount} of {colorCount} colors */,
                counts,
              ),
        }}
        className="min-h-12 flex-row items-center gap-3 px-4 py-2 active:opacity-pressed"
        collapsable={false}
        onPress={toggle}
        role="button"
        testID="product-settings-toggle"
      >
        <View className="flex-1 gap-0.5">
          <Typography className="text-sm" numberOfLines={1} weight="semibold">
            {displayedProductTitle}
          </Typography>
          <View className="flex-row items-center gap-1.5">
            {colors
              .filter(({ colorIdentifier }) => selected.includes(colorIdentifier))
              .slice(0, SWATCHES)
              .map(({ colorIdentifier, hexValue }) => (
                <View
                  key={colorIdentifier}
                  className="size-3 rounded-full border border-border"
                  style={{ backgroundColor: hexValue ?? undefined }}
                  testID={`product-settings-color-swatch-${colorIdentifier}`}
                />
              ))}
            <Typography className="shrink text-xs text-muted-foreground" numberOfLines={1}>
              {isAll
                ? _('UPrXaD' /* All {colorCount} colors */, counts)
                : _('5qd7RE' /* {selectedCount}/{colorCount} colors selected */, counts)}
            </Typography>
          </View>
        </View>
        <Typography className="text-sm text-content-brand" weight="medium">
          {isExpanded ? _('JmYdAN' /* Collapse */) : _('zil5pJ' /* Change */)}
        </Typography>
        <Animated.View style={turn} testID="product-settings-disclosure-icon">
          <Icon as={CaretUpIcon} className="text-content-brand" size={16} />
        </Animated.View>
      </Pressable>
      <Collapsible isExpanded={isExpanded} progress={progress}>
        {wasOpened && <SettingsContent colors={colors} />}
      </Collapsible>
    </View>
  );
}

type CollapsibleProps = {
  isExpanded: boolean;
  /** From 0, closed, to 1. */
  progress: ReturnType<typeof useSharedValue<number>>;
  children: React.ReactNode;
};

function Collapsible({ isExpanded, progress, children }: CollapsibleProps) {
  const [height, setHeight] = useState(0);
  const drawnHeight = useSharedValue(0);
  const isMeasured = height > 0;
  useEffect(() => {
    if (!isMeasured) return;
    const duration = isExpanded ? MOTION_TOKENS.transition : MOTION_TOKENS.pressOut;
    progress.set(withTiming(Number(isExpanded), move(duration)));
  }, [isExpanded, isMeasured, progress]);

  const measure = ({ nativeEvent }: LayoutChangeEvent) => {
    const next = nativeEvent.layout.height;
    if (!(next > 0) || next === height) return;
    drawnHeight.set(height === 0 ? next : withTiming(next, move(MOTION_TOKENS.transition)));
    setHeight(next);
  };
  const frame = useAnimatedStyle(() => ({
    height: drawnHeight.get() * progress.get(),
    opacity: progress.get(),
  }));
  const slide = useAnimatedStyle(() => ({
    transform: [{ translateY: -SPACING_TOKENS.contentGap * (1 - progress.get()) }],
  }));
  const isUsable = isExpanded && isMeasured;
  return (
    <Animated.View
      aria-hidden={!isUsable}
      className="overflow-hidden"
      importantForAccessibility={isUsable ? 'auto' : 'no-hide-descendants'}
      pointerEvents={isUsable ? 'auto' : 'none'}
      style={frame}
      testID="product-settings-collapsible"
    >
      <Animated.View className="absolute inset-x-0 top-0" onLayout={measure} style={slide}>
        {children}
      </Animated.View>
    </Animated.View>
  );
}

const { setProductTitle, setSelectedProductColors, toggleProductColor } = useDesignStore.getState();

function SettingsContent({ colors }: { colors: TemplateColor[] }) {
  const { _ } = useLingui();
  const title = useDesignStore(({ productTitle }) => productTitle);
  const selected = useDesignStore(({ selectedProductColors }) => selectedProductColors);
  const { placeholder } = useDefaultProductTitle();
  const isAll = selected.length === colors.length;
  return (
    <View className="gap-3 pt-3 pb-1" testID="product-settings-content">
      <View className="gap-1.5 px-4">
        <Typography className="text-sm" weight="medium">
          {_('TwnO38' /* Product name */)}
        </Typography>
        <Input
          accessibilityLabel={_('TwnO38' /* Product name */)}
          maxLength={LONGEST_TITLE}
          onChangeText={setProductTitle}
          placeholder={placeholder}
          returnKeyType="done"
          value={title}
        />
      </View>
      <View className="gap-1.5" testID="product-color-settings">
        <View className="flex-row items-center justify-between px-4">
          <Typography className="text-sm" weight="medium">
            {_('sRvA9F' /* Colors for sale */)}
          </Typography>
          <Pressable
            className="active:opacity-pressed"
            hitSlop={14}
            onPress={() =>
              setSelectedProductColors(
                isAll ? [] : colors.map(({ colorIdentifier }) => colorIdentifier),
              )
            }
            role="button"
          >
            <Typography className="text-sm text-content-brand" weight="medium">
              {isAll ? _('FNqGgr' /* Remove all */) : _('S0MJvF' /* Select all */)}
            </Typography>
          </Pressable>
        </View>
        <ScrollView
          contentContainerClassName="gap-2 px-4 py-1"
          horizontal
          keyboardShouldPersistTaps="handled"
          showsHorizontalScrollIndicator={false}
        >
          {colors.map((color) => (
            <ColorChip
              key={color.colorIdentifier}
              color={color}
              onPress={() => toggleProductColor(color.colorIdentifier)}
              selected={selected.includes(color.colorIdentifier)}
            />
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

type ColorChipProps = { color: TemplateColor; selected: boolean; onPress: () => void };

function ColorChip({ color, selected, onPress }: ColorChipProps) {
  const { _ } = useLingui();
  const { colorIdentifier, displayName, hexValue } = color;
  const progress = useSharedValue(Number(selected));
  useEffect(() => {
    progress.set(withTiming(Number(selected), move(MOTION_TOKENS.transition)));
  }, [progress, selected]);
  const appear = useAnimatedStyle(() => ({ opacity: progress.get() }));
  const cross = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ scale: 0.8 + 0.2 * progress.get() }],
  }));
  const plus = useAnimatedStyle(() => ({
    opacity: 1 - progress.get(),
    transform: [{ scale: 1 - 0.2 * progress.get() }],
  }));
  return (
    <Pressable
      {...ariaState({ selected })}
      accessibilityLabel={
        selected
          ? _('8bLg4C' /* Remove {0} */, { 0: displayName })
          : _('daISAu' /* Select {0} */, { 0: displayName })
      }
      className="h-8 flex-row items-center gap-1.5 rounded-full border border-border px-3 active:opacity-pressed"
      hitSlop={{ top: SPACING_TOKENS.contentGap, bottom: SPACING_TOKENS.contentGap }}
      onPress={onPress}
      role="button"
      testID={`product-color-option-${colorIdentifier}`}
    >
      <Animated.View
        // Over the chip's own border.
        className="absolute -inset-px rounded-full border border-stroke-selected-brand bg-surface-selected-brand"
        style={appear}
        testID={`product-color-selected-layer-${colorIdentifier}`}
      />
      <View
        className="size-4 rounded-full border border-border"
        style={{ backgroundColor: hexValue ?? undefined }}
      />
      <Typography className="text-xs" weight="semibold">
        {shortColorName(displayName)}
      </Typography>
      <View className="size-4">
        <Animated.View className="absolute inset-0 items-center justify-center" style={cross}>
          <Icon as={XIcon} className="text-content-brand" size={12} />
        </Animated.View>
        <Animated.View className="absolute inset-0 items-center justify-center" style={plus}>
          <Icon as={PlusIcon} className="text-muted-foreground" size={12} />
        </Animated.View>
      </View>
    </Pressable>
  );
}
