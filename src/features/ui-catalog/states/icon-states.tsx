import { Heart } from 'phosphor-react-native/src/icons/Heart';
import { View } from 'react-native';

import { CustomerServiceIcon } from '../../customer-service-icon';
import { Gradient } from '../../gradient';
import { Icon } from '../../icon';
import { ShareIcon } from '../../share-icon';
import { WechatIcon } from '../../wechat-icon';
import { State } from './state-section';

export function IconStates() {
  return (
    <>
      <State name="Weights, sizes and colours">
        <View className="flex-row items-center gap-4">
          <Icon as={Heart} />
          <Icon as={Heart} weight="bold" />
          <Icon as={Heart} className="text-destructive" weight="fill" />
          <Icon as={Heart} className="size-4" />
          <Icon as={Heart} size={36} />
          <Icon as={Heart} color="#9A4DFF" />
        </View>
      </State>
      <State name="WeChat, customer service, share">
        <View className="flex-row items-center gap-4">
          <Icon as={WechatIcon} className="text-channel-wechat size-8" />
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
          <Gradient className="rounded-control h-16 flex-1" colors={['#06C8E6', '#9A4DFF']} />
          <Gradient
            className="rounded-control h-16 flex-1"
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
