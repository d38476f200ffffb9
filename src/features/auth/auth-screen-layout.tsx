import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { type LayoutChangeEvent, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { TitleBar } from '@/components/ui/title-bar';
import { useGoBack } from '@/navigation/go-back';
import { useKeyboardMetrics } from '@/platform/keyboard';

import { HeadingLayoutContext } from './auth-heading';

const TOP_PADDING = 16;
const LEAST_BOTTOM_PADDING = 12;
const GAP_ABOVE_KEYBOARD = 8;
const GAP_ABOVE_FOOTER = 24;

type AuthScreenLayoutProps = {
  headerTitle?: string;
  /** In place of leaving the screen. */
  onBack?: () => void;
  footer?: ReactNode;
  children: ReactNode;
};

/** The footer stands above an open keyboard, unless it would cover the content there. */
export function AuthScreenLayout({ headerTitle, onBack, footer, children }: AuthScreenLayoutProps) {
  const leave = useGoBack();
  const goBack = onBack ?? leave;
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardMetrics();
  const [bodyHeight, measureBody] = useMeasuredHeight();
  const [contentHeight, measureContent] = useMeasuredHeight();
  const [footerHeight, measureFooter] = useMeasuredHeight();
  const [headingHeight, measureHeading] = useMeasuredHeight();

  const lift = keyboard.visible
    ? Math.max(0, keyboard.height - insets.bottom + GAP_ABOVE_KEYBOARD)
    : 0;
  const footerPadding = Math.max(insets.bottom, LEAST_BOTTOM_PADDING) + lift;
  const hasRoom = contentHeight + GAP_ABOVE_FOOTER <= bodyHeight - footerHeight - footerPadding;
  const showsFooter = Boolean(footer) && (!keyboard.visible || hasRoom);

  const scroller = useRef<ScrollView>(null);
  /** On a low screen, the keyboard would cover the button: the heading makes room for it. */
  const makeRoom = () => {
    if (!keyboard.visible) return;
    scroller.current?.scrollTo({ y: TOP_PADDING + headingHeight, animated: false });
  };
  const followHeading = useEffectEvent(makeRoom);
  useEffect(() => followHeading(), [headingHeight]);
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: insets.top }}>
      {headerTitle ? (
        <TitleBar onBack={goBack} title={headerTitle} />
      ) : (
        <AppBar>
          <BackAction onPress={goBack} />
        </AppBar>
      )}
      <View className="flex-1" onLayout={measureBody}>
        <ScrollView
          ref={scroller}
          className="flex-1"
          keyboardShouldPersistTaps="handled"
          onLayout={makeRoom}
          showsVerticalScrollIndicator={false}
          style={{ marginBottom: showsFooter ? 0 : keyboard.height }}
        >
          <View
            className="w-full max-w-reading self-center px-section-gap pb-6"
            onLayout={measureContent}
            style={{ paddingTop: TOP_PADDING }}
          >
            <HeadingLayoutContext value={measureHeading}>{children}</HeadingLayoutContext>
          </View>
        </ScrollView>
        {showsFooter && (
          <View style={{ paddingBottom: footerPadding }}>
            <View onLayout={measureFooter}>{footer}</View>
          </View>
        )}
      </View>
    </View>
  );
}

function useMeasuredHeight() {
  const [height, setHeight] = useState(0);
  const measure = (event: LayoutChangeEvent) => setHeight(event.nativeEvent.layout.height);
  return [height, measure] as const;
}
