import { Tabs as KitTabs, useTabsMeasurements } from 'heroui-native/tabs';
import type { ComponentProps } from 'react';

import { TABS_LABEL_BASE_FONT_SIZE } from './button';
import { cn } from './class-names';
import { useControlLabelFontScaleCeiling } from './font-scale';

export const TabsList = KitTabs.List;
export const TabsIndicator = KitTabs.Indicator;
export const TabsContent = KitTabs.Content;
export { useTabsMeasurements };

export type TabsTriggerProps = Omit<ComponentProps<typeof KitTabs.Trigger>, 'isDisabled'> & {
  disabled?: boolean;
};

/** A segment is 36 high. */
const HIT_SLOP = { top: 6, bottom: 6 };

export const TabsTrigger = ({ disabled = false, ...props }: TabsTriggerProps) => (
  <KitTabs.Trigger hitSlop={HIT_SLOP} {...props} isDisabled={disabled} />
);

export function TabsLabel({
  className,
  maxFontSizeMultiplier,
  ...props
}: ComponentProps<typeof KitTabs.Label>) {
  const ceiling = useControlLabelFontScaleCeiling(className, TABS_LABEL_BASE_FONT_SIZE);
  return (
    <KitTabs.Label
      className={cn('system-font', className)}
      maxFontSizeMultiplier={maxFontSizeMultiplier ?? ceiling}
      {...props}
    />
  );
}

/** The caller keeps the selected value. */
export const Tabs = Object.assign(
  (props: ComponentProps<typeof KitTabs>) => <KitTabs {...props} />,
  {
    List: TabsList,
    Trigger: TabsTrigger,
    Label: TabsLabel,
    Indicator: TabsIndicator,
    Content: TabsContent,
  },
);
