import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';

import { FlashList } from '@/components/ui/list';

/** One column of plain boxes, as high as the address says: "?heights=568,430". */
export default function Boxes() {
  const { heights } = useLocalSearchParams<{ heights: string }>();
  return (
    <FlashList
      className="flex-1 bg-background"
      data={heights.split(',').map(Number)}
      renderItem={({ item }) => (
        <View style={{ height: item }} testID="box">
          <View className="m-1 flex-1 bg-card" />
        </View>
      )}
    />
  );
}
