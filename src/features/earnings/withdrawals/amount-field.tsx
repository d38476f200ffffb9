import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Input } from '@/components/ui/input';
import { useSteadyCursor } from '@/components/ui/steady-cursor';
import { Typography } from '@/components/ui/typography';
import { cleanAmount } from '@/lib/money';

type AmountFieldProps = { value: string; onChange: (amount: string) => void };

export function AmountField({ value, onChange }: AmountFieldProps) {
  const { _ } = useLingui();
  const steadyCursor = useSteadyCursor(cleanAmount);
  return (
    <View className="flex-row items-baseline gap-1">
      <Typography className="text-2xl" weight="bold">
        ¥
      </Typography>
      <Input
        accessibilityLabel={_('5VCD2J' /* Amount */)}
        className="h-14! flex-1! text-3xl! font-bold"
        inputMode="decimal"
        onChangeText={(text) => onChange(cleanAmount(text))}
        placeholder="0.00"
        value={value}
        variant="bare"
        {...steadyCursor}
      />
    </View>
  );
}
