/*
 * Shows avatars with pictures, with letters, with fallbacks, and assembled from their parts. The
 * first two rows walk the same list of sizes, so picture and letter avatars can be compared size
 * by size. A deliberately missing picture appears in the last two groups to bring out what is
 * shown when loading fails.
 */
import { View } from 'react-native';

import { Avatar, AvatarFallback, AvatarImage, UserAvatar } from '@/components/ui/avatar';
import { Typography } from '@/components/ui/typography';
import { LONG_CHINESE } from './long-texts';
import { MISSING_PICTURE, samplePerson } from './sample-pictures';
import { State } from './state-section';

/**
 * Each entry is both the class and the React key, so entries must not repeat.
 */
const SIZES = ['size-5', 'size-8', 'size-12', 'size-20'];

/**
 * Names are picked with `index % 3`: indexes 0, 1 and 2 give "Mika", "ada" and the long Chinese
 * text, and index 3 returns to "Mika" at the largest size. In the last group the source is the
 * key, so the two sources have to differ.
 */
export function AvatarStates() {
  return (
    <>
      <State name="Pictures">
        <View className="flex-row items-center gap-3">
          {SIZES.map((size, index) => (
            <UserAvatar
              key={size}
              className={size}
              imageDelivery="thumbnail"
              name="Mika"
              uri={samplePerson(index)}
            />
          ))}
        </View>
      </State>
      <State name="First letters">
        <View className="flex-row items-center gap-3">
          {SIZES.map((size, index) => (
            <UserAvatar
              key={size}
              className={size}
              name={['Mika', 'ada', LONG_CHINESE][index % 3]}
            />
          ))}
        </View>
      </State>
      <State name="No name, always a person, missing picture">
        <View className="flex-row items-center gap-3">
          <UserAvatar className="size-12" name=" " />
          <UserAvatar className="size-12" fallbackVariant="person" name="Mika" />
          <UserAvatar className="size-12" name="Mika" uri={MISSING_PICTURE} />
        </View>
      </State>
      <State name="Its parts, with a ring">
        <View className="flex-row items-center gap-3">
          {[samplePerson(7), MISSING_PICTURE].map((source) => (
            <Avatar key={source} alt="Shop" className="size-12 border-2 border-primary">
              <AvatarImage imageDelivery="icon" source={source} />
              <AvatarFallback>
                <Typography className="font-black" type="body-sm">
                  PV
                </Typography>
              </AvatarFallback>
            </Avatar>
          ))}
        </View>
      </State>
    </>
  );
}
