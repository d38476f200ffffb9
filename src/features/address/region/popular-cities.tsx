/*
 * Offers twelve well-known cities as shortcuts in a grid, four to a row. A tap reports the short
 * name together with the full name of its province, and the parent decides what to open.
 */
import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { Typography } from '@/components/ui/typography';

/**
 * The short name is the label and also the React key, so it must stay unique. Cities such as 北京
 * carry their own full name, 北京市, in the place of the province.
 */
const CITIES = [
  ['北京', '北京市'],
  ['上海', '上海市'],
  ['广州', '广东省'],
  ['深圳', '广东省'],
  ['杭州', '浙江省'],
  ['南京', '江苏省'],
  ['苏州', '江苏省'],
  ['天津', '天津市'],
  ['武汉', '湖北省'],
  ['长沙', '湖南省'],
  ['重庆', '重庆市'],
  ['成都', '四川省'],
] as const;

type PopularCitiesProps = { onChoose: (shortName: string, province: string) => void };

export function PopularCities({ onChoose }: PopularCitiesProps) {
  const { _ } = useLingui();
  return (
    <View className="gap-2 pb-2">
      <Typography className="text-sm text-muted-foreground">
        {_('ZEWUs1' /* Popular cities */)}
      </Typography>
      <View className="-m-1 flex-row flex-wrap">
        {CITIES.map(([shortName, province]) => (
          <View className="w-1/4 p-1" key={shortName}>
            <Pressable
              className="min-h-10 items-center justify-center rounded-lg bg-muted-surface active:bg-surface-pressed"
              hitSlop={4}
              onPress={() => onChoose(shortName, province)}
              role="button"
            >
              <Typography className="text-sm">{shortName}</Typography>
            </Pressable>
          </View>
        ))}
      </View>
    </View>
  );
}
