import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { Input } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';
import { cleanAmount } from '@/lib/money';

import { cursorAfter } from './amount';

type AmountFieldProps = { value: string; onChange: (amount: string) => void };

export function AmountField({ value, onChange }: AmountFieldProps) {
  const { _ } = useLingui();
  /** Set when a sign was dropped: the cursor would then jump to the end. */
  const [cursor, setCursor] = useState<number>();
  const change = (text: string) => {
    const amount = cleanAmount(text);
    onChange(amount);
    setCursor(amount === text ? undefined : cursorAfter(value, text));
  };
  return (
    <View className="flex-row items-baseline gap-1">
      <Typography className="text-2xl" weight="bold">
        ¥
      </Typography>
      <Input
        accessibilityLabel={_('5VCD2J' /* Amount */)}
        className="h-14! flex-1! text-3xl! font-bold"
        inputMode="decimal"
        keyboardType="decimal-pad"
        onChangeText={change}
        onSelectionChange={() => setCursor(undefined)}
        placeholder="0.00"
        selection={cursor === undefined ? undefined : { start: cursor, end: cursor }}
        value={value}
        variant="bare"
      />
    </View>
  );
}
