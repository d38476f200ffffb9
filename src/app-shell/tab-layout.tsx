import { LinkingContext } from 'expo-router/react-navigation';
import { TabList, Tabs, TabSlot, TabTrigger } from 'expo-router/ui';
import { type ContextType, type ReactNode, use } from 'react';
import { StyleSheet } from 'react-native';

import { TabBar } from './tab-bar';

export function TabLayout() {
  return (
    <RememberedPaths>
      <Tabs>
        <TabSlot style={styles.screens} />
        <TabList asChild>
          <NamesForRouter>
            <TabTrigger name="home" href="/" />
            <TabTrigger name="discover" href="/discover" />
            <TabTrigger name="messages" href="/messages" />
            <TabTrigger name="profile" href="/profile" />
          </NamesForRouter>
        </TabList>
        <TabBar />
      </Tabs>
    </RememberedPaths>
  );
}

/** The router reads the tabs from its children and shows none of them: people see the bar below. */
const NamesForRouter = (_props: { children: ReactNode }) => null;

/**
 * The tabs look up the screens of their paths again at every navigation, anywhere in the app. Each
 * time the router prepares its whole route table for that, of which they need only their own part.
 */
function RememberedPaths({ children }: { children: ReactNode }) {
  const { options } = use(LinkingContext);
  return <LinkingContext value={{ options: withMemory(options) }}>{children}</LinkingContext>;
}

type LinkingOptions = ContextType<typeof LinkingContext>['options'];

function withMemory(options: LinkingOptions): LinkingOptions {
  const find = options?.getStateFromPath;
  if (!find) return options;
  const known = new Map<string, ReturnType<typeof find>>();
  const getStateFromPath: typeof find = (path, config) => {
    if (!known.has(path)) known.set(path, find(path, config && onlyTabs(config)));
    return known.get(path);
  };
  return { ...options, getStateFromPath };
}

type Routes = { screens: Record<string, Routes | string> };

function onlyTabs<Config extends object>(config: Config): Config {
  const [[rootName, root]] = Object.entries((config as Routes).screens) as [[string, Routes]];
  const screens = { '(tabs)': root.screens['(tabs)'] };
  return { ...config, screens: { [rootName]: { ...root, screens } } };
}

const styles = StyleSheet.create({
  // Without a height of their own, lists in the browser would never end.
  screens: { flexShrink: 1, flexBasis: 0, minHeight: 0 },
});
