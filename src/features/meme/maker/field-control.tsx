import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Input } from '@/components/ui/input';
import { Switch } from '@/components/ui/switch';
import { Typography } from '@/components/ui/typography';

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
        {options.map((option) => {
          const isSelected = option === value;
          return (
            <Pressable
              key={option}
              {...ariaState({ checked: isSelected })}
              className={cn(
                'min-h-10 justify-center rounded-full border px-4 active:opacity-pressed',
                isSelected
                  ? 'border-stroke-selected-brand bg-surface-selected-brand'
                  : 'border-border bg-card dark:border-input',
              )}
              hitSlop={4}
              onPress={() => onChange(option)}
              role="radio"
            >
              <Typography
                className={cn('text-sm', isSelected && 'text-content-brand')}
                weight={isSelected ? 'bold' : 'normal'}
              >
                {option}
              </Typography>
            </Pressable>
          );
        })}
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
