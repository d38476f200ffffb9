/*
 * Provides round buttons that float over an editor's canvas, and a ready pair of them for undo and
 * redo. Each button is wrapped in TouchShield, so its touches do not reach the canvas below.
 * Whether a step can be undone or redone is decided by the parent, as no history is kept here.
 */
import { useLingui } from '@lingui/react';
import { ArrowUUpLeftIcon } from 'phosphor-react-native/src/icons/ArrowUUpLeft';
import { ArrowUUpRightIcon } from 'phosphor-react-native/src/icons/ArrowUUpRight';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';

/**
 * Lies under a control over a canvas. Its recogniser never begins; without one, Android hands touches
 * on the clear rim of the control to what lies below.
 */
export const TouchShield = ({ children }: { children: ReactNode }) => (
  <GestureDetector gesture={Gesture.Manual()}>
    <View collapsable={false}>{children}</View>
  </GestureDetector>
);

type EditorCanvasActionProps = {
  accessibilityLabel: string;
  /**
   * Dims the button, blocks presses and is announced as well.
   */
  disabled?: boolean;
  onPress: () => void;
  /** An icon. */
  children: ReactNode;
};

/** A round button that floats over a canvas. */
export function EditorCanvasAction({
  accessibilityLabel,
  disabled = false,
  onPress,
  children,
}: EditorCanvasActionProps) {
  // The area that takes touches is 48 points wide, but the circle drawn in it only 36, which
  // leaves a clear rim of 6 points on each side. That rim is what the shield is for. The view
  // inside the shield is not collapsable because the detector needs a native view to attach to,
  // and Android may otherwise flatten it away.
  return (
    <TouchShield>
      <Pressable
        {...ariaState({ disabled })}
        accessibilityLabel={accessibilityLabel}
        className={cn(
          'size-12 items-center justify-center active:opacity-pressed',
          disabled && 'opacity-disabled',
        )}
        disabled={disabled}
        onPress={onPress}
        role="button"
      >
        <View className="size-9 items-center justify-center rounded-full border border-border bg-card">
          {children}
        </View>
      </Pressable>
    </TouchShield>
  );
}

type EditorHistoryControlsProps = {
  canUndo: boolean;
  canRedo: boolean;
  onUndo: () => void;
  onRedo: () => void;
};

export function EditorHistoryControls({
  canUndo,
  canRedo,
  onUndo,
  onRedo,
}: EditorHistoryControlsProps) {
  const { _ } = useLingui();
  // With "box-none" the row itself takes no touches, so the gap between the two buttons still
  // belongs to the canvas.
  return (
    <View className="flex-row gap-2" pointerEvents="box-none">
      <EditorCanvasAction
        accessibilityLabel={_('MD7Yu-' /* Undo */)}
        disabled={!canUndo}
        onPress={onUndo}
      >
        <Icon as={ArrowUUpLeftIcon} />
      </EditorCanvasAction>
      <EditorCanvasAction
        accessibilityLabel={_('aEu1y7' /* Redo */)}
        disabled={!canRedo}
        onPress={onRedo}
      >
        <Icon as={ArrowUUpRightIcon} />
      </EditorCanvasAction>
    </View>
  );
}
