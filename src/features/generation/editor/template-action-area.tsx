/*
 * Shows the generate button at the lower edge of the editor in one of two forms. Usually it is a
 * dock with that button alone. While the keyboard is open in free mode, it is a bar that also
 * hides the keyboard, changes the aspect ratio and leads to the settings. Mode, ratio and keyboard
 * state come from the parent. Only the open tray and a pending jump to the settings are kept here.
 */
import { useLingui } from '@lingui/react';
import { CaretUpDownIcon } from 'phosphor-react-native/src/icons/CaretUpDown';
import { KeyboardIcon } from 'phosphor-react-native/src/icons/Keyboard';
import { SlidersHorizontalIcon } from 'phosphor-react-native/src/icons/SlidersHorizontal';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button, type ButtonProps } from '@/components/ui/button';
import { useLayoutFontScale } from '@/components/ui/font-scale';
import { Icon, type IconGlyph } from '@/components/ui/icon';

import { CompactAspectRatioSelector } from '../compact-aspect-ratio-selector';
import type { PromptMode } from '../template-prompt-toolbar';
import { TemplateGenerationBar, type TemplateGenerationBarProps } from './template-generation-bar';
import { TEMPLATE_EDITOR_ASPECT_RATIOS } from './template-output-panel';

type TemplateActionAreaProps = {
  mode: PromptMode;
  /** The template decides the aspect ratio itself. */
  isSkill: boolean;
  keyboardVisible: boolean;
  aspectRatio: string;
  onAspectRatioChange: (ratio: string) => void;
  generation: TemplateGenerationBarProps;
  /** Brings the settings below the prompt into view. */
  onReveal: () => void;
};

/** The lower edge of the editor. While the full prompt is written, it is a row above the keyboard. */
export function TemplateActionArea({
  mode,
  isSkill,
  keyboardVisible,
  aspectRatio,
  onAspectRatioChange,
  generation,
  onReveal,
}: TemplateActionAreaProps) {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const { fontScale } = useLayoutFontScale();
  const [isTrayOpen, setTrayOpen] = useState(false);
  // The tray closes with the keyboard, however that was closed, so it is not open already when the
  // keyboard returns. Setting it while rendering avoids a frame with the old state.
  if (isTrayOpen && !keyboardVisible) setTrayOpen(false);

  // Remembers a press on the settings button until the keyboard has gone. A ref is enough, as
  // nothing on the screen depends on it.
  const isRevealDue = useRef(false);
  // Lets the effect call the latest `onReveal` without running again whenever the parent passes a
  // new function.
  const reveal = useEffectEvent(onReveal);
  useEffect(() => {
    // The keyboard also closes for other reasons, and then nothing may scroll. The mark is cleared
    // before the jump, so one press leads to one jump.
    if (keyboardVisible || !isRevealDue.current) return;
    isRevealDue.current = false;
    // The settings below the prompt are rendered again in this very step, so wait for their layout.
    const frame = requestAnimationFrame(() => reveal());
    // If the keyboard comes back or the bar unmounts before the frame, the jump is dropped.
    return () => cancelAnimationFrame(frame);
  }, [keyboardVisible]);

  // The space below is 8 over an open keyboard. Otherwise it is the system's inset, but at least
  // 8: an inset of 34 gives 34, and 0 gives 8.
  if (!keyboardVisible || mode !== 'free') {
    return (
      <View
        className="border-t border-border bg-background px-page-gutter pt-2"
        style={{ paddingBottom: keyboardVisible ? 8 : Math.max(insets.bottom, 8) }}
        testID="template-editor-sticky-action-dock"
      >
        <TemplateGenerationBar {...generation} fullWidth />
      </View>
    );
  }
  const hideKeyboard = () => {
    setTrayOpen(false);
    Keyboard.dismiss();
  };
  // The generate button has an icon only if the window is wide enough for the size of the text. At
  // a font scale of 1.2 the limit is 360 × 1.2 = 432, so a window 400 wide goes without.
  return (
    <View
      className="gap-2 border-t border-border bg-background px-page-gutter py-2"
      testID="template-editor-keyboard-action-bar"
    >
      {isTrayOpen && !isSkill && (
        <View testID="template-editor-keyboard-ratio-tray">
          <CompactAspectRatioSelector
            onChange={(ratio) => {
              setTrayOpen(false);
              onAspectRatioChange(ratio);
            }}
            ratios={TEMPLATE_EDITOR_ASPECT_RATIOS}
            value={aspectRatio}
          />
        </View>
      )}
      <View className="flex-row items-end gap-1">
        <BarAction
          accessibilityLabel={_('0Ei1X9' /* Hide keyboard */)}
          icon={KeyboardIcon}
          label={_('JmYdAN' /* Collapse */)}
          onPress={hideKeyboard}
        />
        {!isSkill && (
          <>
            <BarAction
              accessibilityLabel={_('O4kKHK' /* Aspect ratio: {0} */, { 0: aspectRatio })}
              accessibilityState={{ expanded: isTrayOpen }}
              icon={CaretUpDownIcon}
              label={aspectRatio}
              onPress={() => setTrayOpen(!isTrayOpen)}
            />
            <BarAction
              accessibilityLabel={_('FiaQ2d' /* Open all settings */)}
              icon={SlidersHorizontalIcon}
              label={_('MjkpCm' /* Settings */)}
              onPress={() => {
                // Must be set before the keyboard goes, because the effect reads it at that
                // moment.
                isRevealDue.current = true;
                hideKeyboard();
              }}
            />
          </>
        )}
        <TemplateGenerationBar
          {...generation}
          buttonClassName="px-2"
          className="flex-1"
          hasIcon={window.width >= 360 * fontScale}
        />
      </View>
    </View>
  );
}

type BarActionProps = Pick<ButtonProps, 'accessibilityState' | 'onPress'> & {
  accessibilityLabel: string;
  icon: IconGlyph;
  label: string;
};

/**
 * `props` come after the defaults, so a caller's press handler and accessibility state reach the
 * button.
 */
const BarAction = ({ icon, label, ...props }: BarActionProps) => (
  <Button className="min-h-12 min-w-12 flex-col gap-0.5 px-1" size="sm" variant="ghost" {...props}>
    <Icon as={icon} size={18} />
    <Button.Label className="text-xs-meta">{label}</Button.Label>
  </Button>
);
