import { TabList, Tabs, TabSlot, TabTrigger } from 'expo-router/ui';
import { StyleSheet } from 'react-native';

import { TabBar } from './tab-bar';

export function TabLayout() {
  return (
    <Tabs>
      <TabSlot style={styles.screens} />
      {/* Names the tabs for the router; people see the bar below it. */}
      <TabList style={styles.hidden}>
        <TabTrigger name="home" href="/" />
        <TabTrigger name="discover" href="/discover" />
        <TabTrigger name="messages" href="/messages" />
        <TabTrigger name="profile" href="/profile" />
      </TabList>
      <TabBar />
    </Tabs>
  );
}

const styles = StyleSheet.create({
  // Without a height of their own, lists in the browser would never end.
  screens: { flexShrink: 1, flexBasis: 0, minHeight: 0 },
  hidden: { display: 'none' },
});
