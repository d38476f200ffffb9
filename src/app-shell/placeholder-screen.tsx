import { usePathname } from 'expo-router';
import { ScrollView, Text } from 'react-native';

import { useRouteParams } from './route-params';

/** Stands in for a screen that is not built yet, and shows how it was opened. */
export function PlaceholderScreen() {
  const pathname = usePathname();
  const params = useRouteParams();
  return (
    <ScrollView className="flex-1 bg-background" contentContainerClassName="gap-2 p-panel-inset">
      <Text className="text-lg font-bold text-foreground">{pathname}</Text>
      {Object.entries(params).map(([name, value]) => (
        <Text key={name} className="text-sm text-muted-foreground">
          {name}: {value}
        </Text>
      ))}
    </ScrollView>
  );
}
