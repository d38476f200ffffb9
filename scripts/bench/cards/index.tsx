import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';

import { RecycledUserAvatar } from '@/components/ui/avatar';
import { Image } from '@/components/ui/image';
import { FlashList } from '@/components/ui/list';
import { Typography } from '@/components/ui/typography';
import { ASSET_ORIGIN } from '@/lib/config';

const TEXT_HEIGHT = 84;
const PICTURES = 40;

const entries = Array.from({ length: 900 }, (_entry, index) => ({
  id: String(index),
  picture: `${ASSET_ORIGIN}/pictures/cover/${index % PICTURES}.jpg`,
  person: `${ASSET_ORIGIN}/pictures/person/${index % PICTURES}.jpg`,
  height: 160 + ((index * 53) % 120),
}));
type Entry = (typeof entries)[number];

function Card({ id, picture, person, height }: Entry) {
  return (
    <View className="m-1 overflow-hidden rounded-2xl border border-border bg-card">
      <Image source={picture} imageDelivery="card" recyclingKey={id} style={{ height }} />
      <View className="justify-between p-3" style={{ height: TEXT_HEIGHT }}>
        <Typography weight="semibold" numberOfLines={1}>
          A card with a title of its own, number {id}
        </Typography>
        <View className="flex-row items-center gap-2">
          <RecycledUserAvatar uri={person} name="Lin" recyclingKey={id} className="size-6" />
          <Typography type="body-xs" className="text-muted-foreground">
            Lin
          </Typography>
        </View>
      </View>
    </View>
  );
}

const Box = ({ height }: Entry) => (
  <View className="m-1 bg-card" style={{ height: height + TEXT_HEIGHT }} testID="box" />
);

/** A long list of cards, or with "?boxes=1" of plain boxes of the same heights. */
export default function Cards() {
  const { boxes } = useLocalSearchParams();
  const Item = boxes ? Box : Card;
  return (
    <FlashList
      className="flex-1 bg-background"
      data={entries}
      masonry
      numColumns={2}
      keyExtractor={(entry) => entry.id}
      renderItem={({ item }) => <Item {...item} />}
    />
  );
}
