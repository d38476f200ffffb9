/*
 * Shows the rows of facts under the price: two fixed promises, the current choice, and the ways
 * into the specifications and the after-sales sheet. It keeps no state: the page supplies the
 * values, and a press only calls back, so the page decides which sheet opens.
 */
import { useLingui } from '@lingui/react';
import { FileTextIcon } from 'phosphor-react-native/src/icons/FileText';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { TruckIcon } from 'phosphor-react-native/src/icons/Truck';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';
import type { Product } from '@/features/product/data/schema';

import { InfoRow, InfoRule, InfoText, SectionDivider } from './info-row';

type ProductFactsProps = {
  /**
   * Only the first three labels are shown, in the given order and without their values. They are
   * keyed by position, so two equal labels do no harm.
   */
  params: Product['params'];
  /** False for its creator, who buys wholesale. */
  sellsSingly: boolean;
  /**
   * The chosen colour, size and material in words, with the empty ones already left out: a colour
   * whose name is not known yet leaves just the other two. An empty list hides the row. Each part
   * is its own React key, so the parts have to differ.
   */
  selection: string[];
  /**
   * Opens the same purchase sheet as the colour thumbnails, so it has no effect while buying is
   * blocked.
   */
  onSelect: () => void;
  onShowParams: () => void;
  onShowAfterSales: () => void;
};

/** What is promised, what is chosen and what can be looked up. */
export function ProductFacts({
  params,
  sellsSingly,
  selection,
  onSelect,
  onShowParams,
  onShowAfterSales,
}: ProductFactsProps) {
  const { _ } = useLingui();
  return (
    <>
      <View className="py-1">
        <InfoRow icon={SparkleIcon}>
          <InfoText>{_('FJd72p' /* Made to order */)}</InfoText>
          {sellsSingly && (
            <>
              <InfoRule />
              <InfoText>{_('Xg0q0a' /* No minimum order */)}</InfoText>
            </>
          )}
        </InfoRow>
        <InfoRow icon={TruckIcon}>
          <InfoText>{_('_taWNq' /* Ships in about a week */)}</InfoText>
          <InfoRule />
          <InfoText muted>{_('v5_NUK' /* Delivery time varies */)}</InfoText>
        </InfoRow>
        {selection.length > 0 && (
          <InfoRow onPress={onSelect}>
            <InfoText muted>{_('UpLwyB' /* Selected */)}</InfoText>
            {selection.map((part) => (
              <View className="max-w-full rounded-badge bg-muted-surface px-2 py-0.5" key={part}>
                <Typography className="text-xs">{part}</Typography>
              </View>
            ))}
          </InfoRow>
        )}
      </View>
      <SectionDivider />
      <View className="py-1">
        <InfoRow icon={FileTextIcon} onPress={onShowParams}>
          <InfoText>{_('i1gR_L' /* Specifications */)}</InfoText>
          {params.slice(0, 3).map(({ label }, index) => (
            <InfoText key={index} muted>
              {label}
            </InfoText>
          ))}
        </InfoRow>
        <View className="mx-4 h-px bg-border/50" />
        <InfoRow icon={ShieldCheckIcon} onPress={onShowAfterSales}>
          <InfoText>{_('1kOMs1' /* After-sales */)}</InfoText>
          <InfoText muted>
            {_('IhkvJ1' /* Damaged, wrong or faulty? We'll make it right */)}
          </InfoText>
        </InfoRow>
      </View>
    </>
  );
}
