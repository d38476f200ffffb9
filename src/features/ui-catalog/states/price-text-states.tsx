/*
 * Shows a price in four sizes, next to an earlier price, and as totals with small decimals and a
 * sign. Amounts go in as strings, and one already carries its thousands comma.
 */
import { View } from 'react-native';

import { PriceText } from '@/components/ui/price-text';
import { State } from './state-section';

/**
 * The const assertion keeps the literal names as types; a plain array would widen to string[].
 */
const SIZES = ['sm', 'md', 'lg', 'xl'] as const;

export function PriceTextStates() {
  return (
    <>
      <State name="Four sizes">
        <View className="flex-row flex-wrap items-end gap-4">
          {SIZES.map((size) => (
            <PriceText key={size} amount="89.5" size={size} />
          ))}
        </View>
      </State>
      <State name="With the price before, also where there is no room">
        <PriceText amount="99" originalAmount="129" />
        <PriceText amount="99" className="w-24" originalAmount="1290.5" size="lg" />
      </State>
      <State name="Totals, money that comes and money that goes">
        <PriceText amount="1,280.00" size="lg" smallDecimals />
        <PriceText amount="12.50" className="text-commerce-earning" sign="+" smallDecimals />
        <PriceText amount="12.50" className="text-destructive" sign="-" smallDecimals />
      </State>
    </>
  );
}
