/*
 * Puts four tool buttons in one row of a state section, so that a plain one, one with a brand
 * color, a pending one and one with a long label can be compared.
 */
import { CubeIcon } from 'phosphor-react-native/src/icons/Cube';
import { View } from 'react-native';

import { ToolButton } from '@/components/ui/tool-button';
import { WechatIcon } from '@/components/ui/wechat-icon';
import { LONG_CHINESE } from './long-texts';
import { State } from './state-section';

/**
 * Lets the buttons be pressed without starting anything.
 */
const nothing = () => {};

export const ToolButtonStates = () => (
  <State name="Of ours, of another app, busy, with a long name">
    <View className="flex-row gap-2.5">
      <ToolButton icon={CubeIcon} label="Orders" onPress={nothing} />
      <ToolButton brandColor="#07C160" icon={WechatIcon} label="WeChat" onPress={nothing} />
      <ToolButton icon={CubeIcon} label="Saving" onPress={nothing} pending />
      <ToolButton icon={CubeIcon} label={LONG_CHINESE} onPress={nothing} />
    </View>
  </State>
);
