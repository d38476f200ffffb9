import { CaretDownIcon } from 'phosphor-react-native/src/icons/CaretDown';
import { CaretUpIcon } from 'phosphor-react-native/src/icons/CaretUp';
import { type ComponentType, type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';
import { ScopedTheme } from 'uniwind';

import { Icon } from '@/components/ui/icon';
import type { ThemeName } from '@/components/ui/screen-theme';
import { Typography } from '@/components/ui/typography';

export type StateSectionEntry = {
  /** Names the component in plain English. */
  title: string;
  Content: ComponentType;
  /** Where one theme is enough, such as for buttons that open something. */
  themes?: ThemeName[];
};

/** One component in all its states and in both themes; rendered once it is opened. */
export function StateSection({ title, Content, themes = ['light', 'dark'] }: StateSectionEntry) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <View className="gap-3">
      <Pressable
        aria-expanded={isOpen}
        className="min-h-12 flex-row items-center gap-3 rounded-control border border-border bg-card px-4 active:bg-surface-pressed"
        onPress={() => setIsOpen(!isOpen)}
        role="button"
      >
        <Typography className="flex-1" type="body-sm" weight="semibold">
          {title}
        </Typography>
        <Icon
          as={isOpen ? CaretUpIcon : CaretDownIcon}
          className="text-muted-foreground"
          size={16}
        />
      </Pressable>
      {isOpen &&
        themes.map((theme) => (
          <ScopedTheme key={theme} theme={theme}>
            <View
              className="gap-5 rounded-card border border-border bg-background p-4"
              testID={`${title} in ${theme}`}
            >
              <Content />
            </View>
          </ScopedTheme>
        ))}
    </View>
  );
}

/** One state of a component under its name. */
export function State({ name, children }: { name: string; children: ReactNode }) {
  return (
    <View className="gap-2">
      <Typography color="muted" type="body-xs">
        {name}
      </Typography>
      {children}
    </View>
  );
}
