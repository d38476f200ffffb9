import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from './class-names';

type RailStepProps = {
  /** Size and colour of the dot, and how far it stands below the top of the content. */
  dotClassName: string;
  lineClassName?: string;
  /** From the last step, no line leads on. */
  isLast?: boolean;
  /** The space to the next step belongs here, so that the line crosses it. */
  className?: string;
  children: ReactNode;
};

/** One step of several that stand below each other: a dot, the line to the next, and the content. */
export function RailStep({
  dotClassName,
  lineClassName,
  isLast = false,
  className,
  children,
}: RailStepProps) {
  return (
    <View className="flex-row gap-3">
      <View className="w-3 items-center">
        <View className={cn('z-10 mt-1.5 size-2 shrink-0 rounded-full', dotClassName)} />
        {!isLast && <View className={cn('-mb-1.5 w-px flex-1 bg-border', lineClassName)} />}
      </View>
      <View className={cn('flex-1', className)}>{children}</View>
    </View>
  );
}
