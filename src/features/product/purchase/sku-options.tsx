import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';

import { useCatalog } from '../catalog-metadata';
import { OptionChip } from '../option-chip';
import type { ProductColor } from '../data/schema';

type SkuOptionsProps = {
  colors: ProductColor[];
  activeColor: string | null;
  onColorChange: (color: string) => void;
  sizes: string[];
  activeSize: string | null;
  onSizeChange: (size: string) => void;
  materials: string[];
  activeMaterial: string | null;
  onMaterialChange: (material: string) => void;
  /** Beside the heading of the sizes. */
  sizeLink?: ReactNode;
  /** Between that heading and the sizes. */
  sizeAdvice?: ReactNode;
  recommendedSize?: string | null;
};

/** Colour, size and material of a product. What leaves no choice is not shown. */
export function SkuOptions({
  colors,
  activeColor,
  onColorChange,
  sizes,
  activeSize,
  onSizeChange,
  materials,
  activeMaterial,
  onMaterialChange,
  sizeLink,
  sizeAdvice,
  recommendedSize,
}: SkuOptionsProps) {
  const { _ } = useLingui();
  const color = colors.find(({ colorIdentifier }) => colorIdentifier === activeColor);
  return (
    <>
      {colors.length > 0 && (
        <OptionGroup title={_('L3omXQ' /* Color */)} value={color?.displayName}>
          {colors.map(({ colorIdentifier, displayName, hexValue }) => (
            <OptionChip
              key={colorIdentifier}
              label={displayName}
              onPress={() => onColorChange(colorIdentifier)}
              selected={colorIdentifier === activeColor}
              swatch={hexValue}
              testID={`sku-color-option-${colorIdentifier}`}
            />
          ))}
        </OptionGroup>
      )}
      {sizes.length > 0 && (
        <OptionGroup advice={sizeAdvice} link={sizeLink} title={_('F3wXFx' /* Size */)}>
          {sizes.map((size) => {
            const isAdvised = size === recommendedSize && size !== activeSize;
            return (
              <OptionChip
                key={size}
                label={isAdvised ? `${size} ✨` : size}
                onPress={() => onSizeChange(size)}
                selected={size === activeSize}
                testID={`sku-size-option-${size}`}
              />
            );
          })}
        </OptionGroup>
      )}
      <MaterialPicker
        materials={materials}
        onMaterialChange={onMaterialChange}
        selectedMaterial={activeMaterial}
      />
    </>
  );
}

type MaterialPickerProps = {
  materials: string[];
  selectedMaterial: string | null;
  onMaterialChange: (material: string) => void;
};

function MaterialPicker({ materials, selectedMaterial, onMaterialChange }: MaterialPickerProps) {
  const { _ } = useLingui();
  const { resolveMaterial, resolveMaterialDesc } = useCatalog();
  if (materials.length < 2) return null;
  const shown = selectedMaterial ?? materials[0]!;
  const description = resolveMaterialDesc(shown);
  return (
    <OptionGroup title={_('BJqHFw' /* Material */)} value={resolveMaterial(shown)}>
      {materials.map((material) => (
        <OptionChip
          key={material}
          label={resolveMaterial(material)}
          onPress={() => onMaterialChange(material)}
          selected={material === shown}
          testID={`sku-material-option-${material}`}
        />
      ))}
      {description && (
        <View className="w-full rounded-card-tight bg-muted-surface px-3 py-2">
          <Typography className="text-xs-prose text-content-secondary">{description}</Typography>
        </View>
      )}
    </OptionGroup>
  );
}

type OptionGroupProps = {
  title: string;
  value?: string;
  link?: ReactNode;
  advice?: ReactNode;
  children: ReactNode;
};

const OptionGroup = ({ title, value, link, advice, children }: OptionGroupProps) => (
  <View className="gap-2.5">
    <View className="flex-row items-center justify-between gap-3">
      <Typography className="shrink text-sm" weight="semibold">
        {title}
        {value && (
          <Typography className="text-sm" color="muted">
            {'  '}
            {value}
          </Typography>
        )}
      </Typography>
      {link}
    </View>
    {advice}
    <View accessibilityLabel={title} className="flex-row flex-wrap gap-2" role="radiogroup">
      {children}
    </View>
  </View>
);
