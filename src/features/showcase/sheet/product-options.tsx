/*
 * Draws a row of sizes and a row of colours from the options it is handed, and keeps no choice of
 * its own. A press goes from the radio group through `onChange` to `onSelectSize` or
 * `onSelectColor`, and the new choice comes back as a changed `options` object. Since a colour can
 * bring another size with it, both rows have to be drawn from the same `options`. After layout the
 * whole block reports its height to the parent.
 */
import { useLingui } from '@lingui/react';
import { QuestionIcon } from 'phosphor-react-native/src/icons/Question';
import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { RadioGroup, RadioGroupOption } from '@/components/ui/radio-group';
import { Typography } from '@/components/ui/typography';

import { MOCKUP_COLORS, PRODUCT_OPTIONS_BASE_HEIGHT } from '../constants';
import type { MockupSkuOptions } from '../purchase/sku-selection';
import { reportHeight } from './report-height';

type ProductOptionsProps = {
  /**
   * Carries the offers, the current choice and the handlers together, so that they come from the
   * same render.
   */
  options: MockupSkuOptions;
  /** Of what is chosen. */
  accent: string;
  /**
   * The button for the size guide is left out when this is false, and the label then takes no more
   * than its minimum width.
   */
  showSizeHelper: boolean;
  onOpenSizeHelper: () => void;
  /**
   * Gets the height of both rows together. It can be called again, for instance when larger text
   * makes a row grow beyond its minimum height.
   */
  onContentHeightChange?: (height: number) => void;
};

/** Sizes and colours, each in a row that scrolls sideways. All that is shown can be chosen. */
export function ProductOptions({
  options,
  accent,
  showSizeHelper,
  onOpenSizeHelper,
  onContentHeightChange,
}: ProductOptionsProps) {
  const { _ } = useLingui();
  // Each label is used twice, as the visible text and as the accessible name of its radio group,
  // so that the two cannot drift apart.
  const sizeLabel = _('F3wXFx' /* Size */);
  const colorLabel = _('L3omXQ' /* Color */);
  // Both labels share a minimum width and do not shrink, so the two rows of choices start at the
  // same place unless one label outgrows it. Each option is a larger press area around a smaller
  // visible surface. The ring of a colour keeps its border when not chosen, only transparent, so
  // that choosing it moves nothing. The swatch has a thin border of its own while not chosen,
  // which keeps pale colours visible on a pale sheet.
  return (
    <View
      className="w-full gap-1.5"
      onLayout={reportHeight(onContentHeightChange)}
      style={styles.block}
      testID="product-options-layout"
    >
      <View className="min-h-11 flex-row items-center" testID="product-options-size-row">
        <View
          className="min-w-18 shrink-0 flex-row items-center"
          testID="product-options-size-label"
        >
          <Typography type="body-sm" weight="medium">
            {sizeLabel}
          </Typography>
          {showSizeHelper && (
            <Pressable
              accessibilityLabel={_('UHSt_o' /* Size guide */)}
              className="size-11 items-center justify-center active:opacity-55"
              onPress={onOpenSizeHelper}
              role="button"
            >
              <Icon as={QuestionIcon} size={12} weight="regular" />
            </Pressable>
          )}
        </View>
        <Choices
          label={sizeLabel}
          onChange={options.onSelectSize}
          testID="product-size-options-scroll"
          value={options.selectedSize}
        >
          {options.availableSizes.map((size) => (
            <RadioGroupOption
              accessibilityLabel={size}
              className="min-h-11 min-w-11 items-center justify-center active:opacity-65"
              key={size}
              value={size}
            >
              {({ isSelected }: { isSelected: boolean }) => (
                <View
                  className="items-center justify-center border px-2"
                  style={[
                    styles.size,
                    isSelected && {
                      borderColor: accent,
                      backgroundColor: MOCKUP_COLORS.accentSoft,
                    },
                  ]}
                  testID={`product-size-surface-${size}`}
                >
                  <Typography
                    numberOfLines={1}
                    style={isSelected && { color: accent }}
                    type="body-xs"
                    weight="medium"
                  >
                    {size}
                  </Typography>
                </View>
              )}
            </RadioGroupOption>
          ))}
        </Choices>
      </View>
      <View className="min-h-11 flex-row items-center" testID="product-options-color-row">
        <Typography className="min-w-18 shrink-0" type="body-sm" weight="medium">
          {colorLabel}
        </Typography>
        <Choices
          label={colorLabel}
          onChange={options.onSelectColor}
          testID="product-color-options-scroll"
          value={options.selectedColor}
        >
          {options.colorOptions.map(({ colorIdentifier, displayName, hexValue }) => (
            <RadioGroupOption
              accessibilityLabel={displayName}
              className="size-11 items-center justify-center active:opacity-65"
              key={colorIdentifier}
              value={colorIdentifier}
            >
              {({ isSelected }: { isSelected: boolean }) => (
                <View
                  className="size-7 items-center justify-center rounded-full border"
                  style={{ borderColor: isSelected ? accent : 'transparent' }}
                  testID={`product-color-ring-${colorIdentifier}`}
                >
                  <View
                    className="rounded-full"
                    style={[
                      styles.swatch,
                      { backgroundColor: hexValue, borderWidth: isSelected ? 0 : 1 },
                    ]}
                    testID={`product-color-swatch-${colorIdentifier}`}
                  />
                </View>
              )}
            </RadioGroupOption>
          ))}
        </Choices>
      </View>
    </View>
  );
}

type ChoicesProps = {
  label: string;
  value: string;
  /**
   * Gets the `value` of the pressed option: the size as written, or the colour's identifier and
   * not its display name.
   */
  onChange: (value: string) => void;
  testID: string;
  /**
   * The `RadioGroupOption` elements. They have to sit inside the group, which tells them whether
   * they are selected.
   */
  children: ReactNode;
};

/**
 * The label is a sibling outside the scroll view and stays in place while the options move.
 * Because the options scroll and do not wrap, a product with many sizes makes the row longer but
 * not taller, and the height of the block does not depend on their number.
 */
const Choices = ({ label, value, onChange, testID, children }: ChoicesProps) => (
  <ScrollView
    bounces={false}
    className="flex-1"
    horizontal
    showsHorizontalScrollIndicator={false}
    testID={testID}
  >
    <RadioGroup
      accessibilityLabel={label}
      className="flex-row gap-2"
      onValueChange={onChange}
      value={value}
    >
      {children}
    </RadioGroup>
  </ScrollView>
);

/**
 * The block and the size surfaces have minimum heights, not fixed ones, so larger text can stretch
 * them. The border colour of `size` is the one for a size not chosen; the accent comes later in
 * the style array and overrides it.
 */
const styles = StyleSheet.create({
  block: { minHeight: PRODUCT_OPTIONS_BASE_HEIGHT },
  size: { minWidth: 36, minHeight: 33, borderRadius: 10, borderColor: MOCKUP_COLORS.border },
  swatch: { width: 26, height: 26, borderColor: MOCKUP_COLORS.border },
});
