import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { View, type ViewProps } from 'react-native';

import { Icon, type IconProps } from '@/components/ui/icon';

type CartPlusIconProps = Omit<ViewProps, 'className'> &
  Pick<IconProps, 'className' | 'color' | 'size' | 'weight'>;

/** A cart with a plus over its corner. Classes give it its colour, as for any icon. */
export function CartPlusIcon({
  className,
  color,
  size = 24,
  weight = 'regular',
  style,
  testID,
  ...props
}: CartPlusIconProps) {
  const look = { className, color };
  return (
    <View
      pointerEvents="none"
      style={[{ width: size, height: size }, style]}
      testID={testID}
      {...props}
    >
      <View className="absolute bottom-0 left-0">
        <Icon
          as={ShoppingCartIcon}
          size={size * 0.8}
          testID={testID && `${testID}-cart`}
          weight={weight}
          {...look}
        />
      </View>
      <View className="absolute top-0 right-0">
        <Icon
          as={PlusIcon}
          size={size * 0.48}
          testID={testID && `${testID}-add`}
          weight="bold"
          {...look}
        />
      </View>
    </View>
  );
}
