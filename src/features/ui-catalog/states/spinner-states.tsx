/*
 * Shows spinners in sizes given by name, by default or as a number, and in colours given by token
 * or as a literal value.
 */
import { View } from 'react-native';

import { Spinner } from '@/components/ui/spinner';
import { State } from './state-section';

/**
 * A colorToken is the name of a CSS variable, while color is the value itself.
 */
export function SpinnerStates() {
  return (
    <>
      <State name="Sizes">
        <View className="flex-row items-center gap-6">
          <Spinner size="sm" />
          <Spinner />
          <Spinner size="lg" />
          <Spinner size={10} />
          <Spinner size={48} />
        </View>
      </State>
      <State name="Colours">
        <View className="flex-row items-center gap-6">
          <Spinner colorToken="--color-foreground" />
          <Spinner colorToken="--color-muted-foreground" />
          <Spinner color="#9A4DFF" />
        </View>
      </State>
    </>
  );
}
