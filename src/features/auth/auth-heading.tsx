import { createContext, use } from 'react';
import { type LayoutChangeEvent, View } from 'react-native';

import { Typography } from '@/components/ui/typography';

/** Told how much room the heading takes. */
export const HeadingLayoutContext = createContext<(event: LayoutChangeEvent) => void>(() => {});

/** What a sign-in screen asks for, and a line that says why. */
export function AuthHeading({ title, description }: { title: string; description?: string }) {
  return (
    <View onLayout={use(HeadingLayoutContext)}>
      <Typography className="text-2xl text-foreground" role="heading" weight="bold">
        {title}
      </Typography>
      {description && (
        <Typography className="mt-2 text-sm text-muted-foreground">{description}</Typography>
      )}
    </View>
  );
}
