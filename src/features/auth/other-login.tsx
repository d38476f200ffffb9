/*
 * Leads from one sign-in screen to the methods it doesn't show: a footer button reports its press,
 * and a bottom sheet offers e-mail sign-in or a way back. Whether the sheet is open belongs to the
 * parent, which passes visible and changes it in the callbacks. The e-mail row closes the sheet
 * and carries the current redirect on to the next screen.
 */
import { useLingui } from '@lingui/react';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import { EnvelopeSimpleIcon } from 'phosphor-react-native/src/icons/EnvelopeSimple';
import { Pressable, View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { TypographyScaleRoleContext } from '@/components/ui/font-scale';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';

/**
 * Holds no state and doesn't open the sheet itself: the parent decides in onOtherLogin what a
 * press does.
 */
export function AuthFooter({ onOtherLogin }: { onOtherLogin: () => void }) {
  const { _ } = useLingui();
  return (
    <Pressable
      className="items-center gap-2 self-center px-4 py-1 active:opacity-pressed"
      onPress={onOtherLogin}
      role="button"
    >
      <View className="size-11 items-center justify-center rounded-full border border-input">
        <Icon as={DotsThreeIcon} weight="bold" />
      </View>
      <Typography className="text-xs text-muted-foreground">
        {_('D5EVeI' /* Other sign-in methods */)}
      </Typography>
    </Pressable>
  );
}

type OtherLoginSheetProps = { visible: boolean; onClose: () => void };

export function OtherLoginSheet({ visible, onClose }: OtherLoginSheetProps) {
  const { _ } = useLingui();
  // A route without a redirect still gives a string here rather than undefined, so the push below
  // has one to pass on.
  const { redirect = '' } = useRouteParams();
  const navigation = useGuardedNavigation();
  // closeThen and onDismissed work as a pair: the e-mail row hands its navigation to closeThen,
  // and the sheet must be given onDismissed to report that it has gone. Pushing straight from the
  // press would start the new screen while the sheet is still open.
  const { closeThen, onDismissed } = useAfterDismissAction(onClose);
  const openEmailLogin = () =>
    navigation.push({ pathname: '/(auth)/email-login', params: { redirect } });
  return (
    <BottomSheet
      accessibilityLabel={_('D5EVeI' /* Other sign-in methods */)}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <TypographyScaleRoleContext value="chrome">
        <Pressable
          className="min-h-14 flex-row items-center justify-center gap-3 px-4 py-3 active:bg-surface-pressed"
          onPress={() => closeThen(openEmailLogin)}
          role="button"
        >
          <Icon as={EnvelopeSimpleIcon} />
          <Typography className="text-base text-foreground">
            {_('TFBhyf' /* Sign in with email */)}
          </Typography>
        </Pressable>
        <View className="h-2 bg-background" />
        <Pressable
          className="min-h-14 items-center justify-center px-4 py-3 active:bg-surface-pressed"
          onPress={onClose}
          role="button"
        >
          <Typography className="text-base text-muted-foreground">
            {_('jxD-iQ' /* Cancel */)}
          </Typography>
        </Pressable>
      </TypographyScaleRoleContext>
    </BottomSheet>
  );
}
