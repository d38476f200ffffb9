/*
 * Shows icons in several weights, sizes and colours, then the app's own icons, and two gradients.
 * Nothing here holds state or reacts to a press. Size and colour are given in two ways, through
 * classes or through props, so that both ways can be seen side by side.
 */
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { View } from 'react-native';

import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { ShareIcon } from '@/components/ui/share-icon';
import { WechatIcon } from '@/components/ui/wechat-icon';
import { State } from './state-section';

/**
 * The inverse share icon sits on a black disc to stand out from it. In the second gradient,
 * `locations` needs one entry per colour, in rising order. The middle colour is reached 58% of the
 * way from start to end, at x = 0.05 + 0.58 × 0.9 = 0.572 and y = 0.58.
 */
export function IconStates() {
  return (
    <>
      <State name="Weights, sizes and colours">
        <View className="flex-row items-center gap-4">
          <Icon as={HeartIcon} />
          <Icon as={HeartIcon} weight="bold" />
          <Icon as={HeartIcon} className="text-destructive" weight="fill" />
          <Icon as={HeartIcon} className="size-4" />
          <Icon as={HeartIcon} size={36} />
          <Icon as={HeartIcon} color="#9A4DFF" />
        </View>
      </State>
      <State name="WeChat, customer service, share">
        <View className="flex-row items-center gap-4">
          <Icon as={WechatIcon} className="size-8 text-channel-wechat" />
          <Icon as={WechatIcon} className="size-5" />
          <Icon as={CustomerServiceIcon} className="size-6" />
          <ShareIcon />
          <ShareIcon size={24} tone="primary" />
          <ShareIcon size={24} tone="muted" />
          <View className="rounded-full bg-black p-2">
            <ShareIcon tone="inverse" />
          </View>
        </View>
      </State>
      <State name="Gradient, downwards and across">
        <View className="flex-row gap-4">
          <Gradient className="h-16 flex-1 rounded-control" colors={['#06C8E6', '#9A4DFF']} />
          <Gradient
            className="h-16 flex-1 rounded-control"
            colors={['#06C8E6', '#2F6BFF', '#9A4DFF']}
            end={{ x: 0.95, y: 1 }}
            locations={[0, 0.58, 1]}
            start={{ x: 0.05, y: 0 }}
          />
        </View>
      </State>
    </>
  );
}
