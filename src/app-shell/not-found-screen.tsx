import { Link, Stack } from 'expo-router';
import { Text, View } from 'react-native';

export function NotFoundScreen() {
  return (
    <View className="flex-1 items-center justify-center gap-4 bg-background">
      <Stack.Screen options={{ title: 'Parvelo' }} />
      <Text className="text-base text-foreground">This page doesn&apos;t exist.</Text>
      <Link href="/" className="text-base font-semibold text-link">
        Back to Home
      </Link>
    </View>
  );
}
