import { FlashList } from '@shopify/flash-list';
import { Text, View } from 'react-native';

const rows = Array.from({ length: 2000 }, (_row, index) => index);

export default function BareList() {
  return (
    <FlashList
      data={rows}
      numColumns={2}
      renderItem={({ item }) => (
        <View className="m-1 h-60 justify-end rounded-2xl bg-neutral-200 p-3">
          <Text className="font-bold">Row {item}</Text>
          <Text>What the row is about</Text>
        </View>
      )}
    />
  );
}
