import { Text, View } from 'react-native';

export default function BareHome() {
  return (
    <View className="flex-1 items-center justify-center">
      <Text>Home</Text>
    </View>
  );
}
