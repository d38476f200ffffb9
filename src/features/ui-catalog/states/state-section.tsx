import { CaretDown } from 'phosphor-react-native/src/icons/CaretDown';
import { CaretUp } from 'phosphor-react-native/src/icons/CaretUp';
import { type ComponentType, type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';
import { ScopedTheme } from 'uniwind';

import { Icon } from '../../icon';
import type { ThemeName } from '../../screen-theme';
import { Typography } from '../../typography';

export type StateSectionEntry = {
  /** Names the component in plain English. */
  title: string;
  Content: ComponentType;
  /** Where one theme is enough, such as for buttons that open something. */
  themes?: ThemeName[];
};

/** One component in all its states and in both themes; drawn once it is opened. */
export function StateSection({ title, Content, themes = ['light', 'dark'] }: StateSectionEntry) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <View className="gap-3">
      <Pressable
        aria-expanded={isOpen}
        className="bg-card border-border active:bg-surface-pressed rounded-control min-h-12 flex-row items-center gap-3 border px-4"
        onPress={() => setIsOpen(!isOpen)}
        role="button"
      >
        <Typography className="flex-1" type="body-sm" weight="semibold">
          {title}
        </Typography>
        <Icon as={isOpen ? CaretUp : CaretDown} className="text-muted-foreground" size={16} />
      </Pressable>
      {isOpen &&
        themes.map((theme) => (
          <ScopedTheme key={theme} theme={theme}>
            <View
              className="bg-background border-border rounded-card gap-5 border p-4"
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
