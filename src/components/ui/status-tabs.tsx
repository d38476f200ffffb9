import { ScrollView, View } from 'react-native';

import { cn } from './class-names';
import { Tabs } from './tabs';
import { Typography } from './typography';

export type StatusTab<Value extends string = string> = {
  value: Value;
  label: string;
  /** How many wait there; nothing shows for none. */
  count?: number;
};

type StatusTabsProps<Value extends string> = {
  tabs: readonly StatusTab<Value>[];
  active: Value;
  onChange: (value: Value) => void;
  className?: string;
  labelClassName?: string;
  /** Begins the names of the marks with the counts. */
  countTestID?: string;
};

/** The states of a list, of which it shows one. The caller keeps which. */
export const StatusTabs = <Value extends string>({
  tabs,
  active,
  onChange,
  className,
  labelClassName = 'text-xs',
  countTestID,
}: StatusTabsProps<Value>) => (
  // With a large font, the last tabs have to be scrolled to.
  <View className={cn('border-b border-border bg-card', className)}>
    <ScrollView
      contentContainerClassName="min-w-full"
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
    >
      <Tabs
        className="grow gap-0"
        onValueChange={(value) => onChange(value as Value)}
        value={active}
        variant="secondary"
      >
        <Tabs.List className="h-auto w-full rounded-none border-b-0 bg-transparent px-page-gutter py-0">
          {tabs.map((tab) => (
            <Tabs.Trigger
              key={tab.value}
              className={cn(
                'min-h-12 min-w-11 grow rounded-none border-0 bg-transparent px-1 py-2 active:opacity-pressed',
                // Counts stand between the labels.
                countTestID && 'px-2',
              )}
              hitSlop={0}
              value={tab.value}
            >
              <TabContent
                count={tab.count}
                countTestID={countTestID && `${countTestID}-${tab.value}`}
                isActive={tab.value === active}
                label={tab.label}
                labelClassName={labelClassName}
              />
            </Tabs.Trigger>
          ))}
        </Tabs.List>
      </Tabs>
    </ScrollView>
  </View>
);

type TabContentProps = Omit<StatusTab, 'value'> & {
  isActive: boolean;
  labelClassName: string;
  countTestID?: string;
};

const TabContent = ({
  label,
  count = 0,
  countTestID,
  isActive,
  labelClassName,
}: TabContentProps) => (
  <View className="items-center">
    <Typography
      className={cn(labelClassName, !isActive && 'text-muted-foreground')}
      numberOfLines={1}
      weight={isActive ? 'bold' : 'medium'}
    >
      {label}
    </Typography>
    <View
      className={cn('absolute -bottom-2 h-0.75 w-5 rounded-full', isActive && 'bg-control-brand')}
    />
    {count > 0 && (
      <View
        className="absolute -top-2.5 left-full -ml-0.5 h-4 min-w-4 items-center justify-center rounded-full bg-primary px-1"
        testID={countTestID}
      >
        <Typography
          className="text-2xs text-primary-foreground"
          maxFontSizeMultiplier={1}
          numberOfLines={1}
          weight="bold"
        >
          {count > 99 ? '99+' : count}
        </Typography>
      </View>
    )}
  </View>
);
