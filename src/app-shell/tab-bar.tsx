import { useLingui } from '@lingui/react';
import { useTabTrigger } from 'expo-router/ui';
import { ChatCircleDotsIcon } from 'phosphor-react-native/src/icons/ChatCircleDots';
import { CompassIcon } from 'phosphor-react-native/src/icons/Compass';
import { HouseIcon } from 'phosphor-react-native/src/icons/House';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { UserIcon } from 'phosphor-react-native/src/icons/User';
import { Pressable, type PressableProps, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ScopedTheme } from 'uniwind';

import { ariaValue } from '@/components/ui/accessibility-state';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { MOTION_TOKENS, OPACITY_TOKENS, TAB_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { beginCreation } from '@/features/creation/begin-creation';
import { useInboxUnreadCount } from '@/features/notifications/inbox/queries';

/** Dark under every screen, like the four that it belongs to. */
export function TabBar() {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const { data: unreadCount = 0 } = useInboxUnreadCount();
  return (
    <ScopedTheme theme="dark">
      <View className="bg-card" style={{ paddingBottom: bottom }}>
        <View className="flex-row" role="tablist" style={styles.row}>
          <RouterTab name="home" icon={HouseIcon} label={_('C-C8iQ' /* Home */)} />
          <RouterTab name="discover" icon={CompassIcon} label={_('sYYonk' /* Discover */)} />
          <CreateButton />
          <SignInTab
            name="messages"
            returnTo="/(tabs)/messages"
            icon={ChatCircleDotsIcon}
            label={_('V80bWD' /* Messages */)}
            badge={unreadCount}
          />
          <SignInTab
            name="profile"
            returnTo="/(tabs)/profile"
            icon={UserIcon}
            label={_('oOHcmC' /* Me */)}
          />
        </View>
      </View>
    </ScopedTheme>
  );
}

type TabProps = { icon: IconGlyph; label: string; badge?: number };

/** Every press reaches the router, also on the open tab: its screen then scrolls to the top. */
function RouterTab({ name, ...props }: TabProps & { name: string }) {
  const { isFocused, onPress, onLongPress } = useTabTrigger({ name }).triggerProps;
  return (
    <TabButton {...props} isSelected={isFocused} onPress={onPress} onLongPress={onLongPress} />
  );
}

/** A guest stays on the open tab and comes to this one after signing in. */
function SignInTab({ name, returnTo, ...props }: TabProps & { name: string; returnTo: string }) {
  const { status, run } = useAuthActionGate(returnTo);
  if (status === 'authenticated') return <RouterTab name={name} {...props} />;
  return <TabButton {...props} onPress={() => run()} />;
}

type TabButtonProps = TabProps &
  Pick<PressableProps, 'onPress' | 'onLongPress'> & { isSelected?: boolean };

function TabButton({ icon, label, badge = 0, isSelected = false, ...props }: TabButtonProps) {
  const fontScale = useSnappedTypographyAccessibilityProps('chrome', TAB_BAR_LAYOUT.label.fontSize);
  const color = isSelected ? 'text-content-on-panel' : 'text-muted-foreground';
  return (
    <FadingButton
      role="tab"
      aria-selected={isSelected}
      aria-label={label}
      {...ariaValue(badge > 0 && String(badge))}
      {...props}
    >
      <View style={styles.icon}>
        <Icon
          as={icon}
          className={color}
          size={TAB_BAR_LAYOUT.icon.size}
          weight={isSelected ? 'fill' : 'regular'}
        />
        {badge > 0 && <UnreadBadge count={badge} />}
      </View>
      <Typography className={color} numberOfLines={1} style={styles.label} {...fontScale}>
        {label}
      </Typography>
    </FadingButton>
  );
}

function UnreadBadge({ count }: { count: number }) {
  const fontScale = useSnappedTypographyAccessibilityProps('chrome', TAB_BAR_LAYOUT.badge.fontSize);
  return (
    <View className="rounded-full border-2 border-card bg-destructive" style={styles.badge}>
      <Typography
        className="font-bold text-media-foreground"
        style={styles.badgeText}
        {...fontScale}
      >
        {count > 99 ? '99+' : count}
      </Typography>
    </View>
  );
}

function CreateButton() {
  const { _ } = useLingui();
  const { run } = useAuthActionGate();
  return (
    <FadingButton
      role="button"
      aria-label={_('lLPWZb' /* Create */)}
      onPress={() => run(() => beginCreation({ intent: 'choose' }))}
    >
      <View
        className="items-center justify-center rounded-full bg-control-brand"
        style={styles.create}
      >
        <Icon
          as={PlusIcon}
          className="text-media-foreground"
          size={TAB_BAR_LAYOUT.createButton.iconSize}
          weight="bold"
        />
      </View>
    </FadingButton>
  );
}

const AnimatedPressable = Animated.createAnimatedComponent(Pressable);

function FadingButton(props: PressableProps) {
  const pressed = useSharedValue(0);
  const fade = useAnimatedStyle(() => ({
    opacity: 1 - pressed.get() * (1 - OPACITY_TOKENS.pressed),
  }));
  return (
    <AnimatedPressable
      {...props}
      style={[styles.place, fade]}
      onPressIn={() => pressed.set(withTiming(1, { duration: MOTION_TOKENS.pressIn }))}
      onPressOut={() => pressed.set(withTiming(0, { duration: MOTION_TOKENS.pressOut }))}
    />
  );
}

const { contentHeight, icon, label, createButton, badge } = TAB_BAR_LAYOUT;

const styles = StyleSheet.create({
  row: { height: contentHeight },
  place: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  icon: {
    width: icon.containerWidth,
    height: icon.containerHeight,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { fontSize: label.fontSize, lineHeight: label.lineHeight },
  create: {
    width: createButton.width,
    height: createButton.height,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badge: {
    position: 'absolute',
    top: badge.top,
    right: badge.right,
    minWidth: badge.minWidth,
    height: badge.height,
    paddingHorizontal: badge.horizontalPadding,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeText: { fontSize: badge.fontSize, lineHeight: badge.lineHeight },
});
