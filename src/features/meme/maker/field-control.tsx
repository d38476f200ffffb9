import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Input } from '@/components/ui/input';
import { Switch } from '@/components/ui/switch';

import { ChoiceChip } from '../choice-chip';
import type { MemeInputField } from '../schema';

type FieldControlProps = {
  field: MemeInputField;
  value: string | boolean;
  onChange: (value: string | boolean) => void;
};

export function FieldControl({ field, value, onChange }: FieldControlProps) {
  const { _ } = useLingui();
  const { label, type, options, maxLen } = field;
  if (type === 'select') {
    return (
      <View accessibilityLabel={label} className="flex-row flex-wrap gap-2" role="radiogroup">
        {options.map((option) => (
          <ChoiceChip
            key={option}
            className="rounded-full"
            isSelected={option === value}
            label={option}
            onPress={() => onChange(option)}
          />
        ))}
      </View>
    );
  }
  if (type === 'toggle') {
    return (
      <Switch accessibilityLabel={label} checked={value === true} onCheckedChange={onChange} />
    );
  }
  return (
    <Input
      accessibilityLabel={label}
      className="h-12!"
      maxLength={maxLen ?? undefined}
      onChangeText={onChange}
      placeholder={_('MnksxY' /* {0}… */, { 0: label })}
      value={typeof value === 'string' ? value : ''}
    />
  );
}
