/*
 * Shows a badge for each listed variant, captioned with the variant's own name, then a pressable,
 * a disabled and a long one in the same colour.
 */
import { View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * Order here is the order on screen. `as const` keeps the entries as literal types, so a name that
 * `Badge` does not accept fails type checking.
 */
const VARIANTS = [
  'default',
  'brand',
  'secondary',
  'outline',
  'destructive',
  'danger',
  'success',
  'warning',
  'info',
] as const;

/**
 * Makes the badge pressable without any effect.
 */
const doNothing = () => {};

export function BadgeStates() {
  return (
    <>
      <State name="Variants">
        <View className="flex-row flex-wrap gap-2">
          {VARIANTS.map((variant) => (
            <Badge key={variant} variant={variant}>
              <Badge.Label>{variant}</Badge.Label>
            </Badge>
          ))}
        </View>
      </State>
      <State name="Pressable, disabled, long">
        <View className="flex-row flex-wrap gap-2">
          <Badge onPress={doNothing} variant="success">
            <Badge.Label>Press me</Badge.Label>
          </Badge>
          <Badge disabled variant="success">
            <Badge.Label>Disabled</Badge.Label>
          </Badge>
          <Badge variant="success">
            <Badge.Label numberOfLines={1}>{LONG_ENGLISH}</Badge.Label>
          </Badge>
        </View>
      </State>
    </>
  );
}
