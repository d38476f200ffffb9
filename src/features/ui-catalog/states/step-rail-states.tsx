/*
 * Shows a rail of three steps, where the first has a larger dot in the primary colour and the last
 * is marked as the end.
 */
import { View } from 'react-native';

import { RailStep } from '@/components/ui/step-rail';
import { Typography } from '@/components/ui/typography';
import { LONG_ENGLISH } from './long-texts';

/**
 * The texts are also the React keys, so they must differ from each other.
 */
const STEPS = ['Out for delivery', LONG_ENGLISH, 'Picked up'];

export function StepRailStates() {
  return (
    <View className="rounded-card-compact bg-card p-4">
      {STEPS.map((step, index) => (
        <RailStep
          key={step}
          className={index < STEPS.length - 1 ? 'pb-6' : undefined}
          dotClassName={index === 0 ? 'mt-1 size-3 bg-primary' : 'bg-muted-foreground/30'}
          isLast={index === STEPS.length - 1}
        >
          <Typography type="body-sm">{step}</Typography>
        </RailStep>
      ))}
    </View>
  );
}
