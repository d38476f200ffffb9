import { BottomSheetScrollView as KitScrollView } from '@gorhom/bottom-sheet';
import { type ComponentProps, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { ScopedTheme, useUniwind, withUniwind } from 'uniwind';

import { useNewest } from '@/lib/use-newest';

import { useAppBackdropBlurTarget } from './backdrop-blur';
import { PillButtonsContext } from './button';
import { BottomSheetSurface, type SheetLook } from './parts/bottom-sheet-surface';
import { Portal } from './portal';
import type { ThemeName } from './screen-theme';

const StyledScrollView = withUniwind(KitScrollView);

/**
 * Scrolls inside a sheet and, once at its top, hands the finger over to the sheet. A view between
 * the two needs the class `shrink`, or it pushes the rest off the screen. Lists and text fields
 * need no such twin: they work in a sheet as they are.
 */
export function BottomSheetScrollView(props: ComponentProps<typeof StyledScrollView>) {
  return (
    <StyledScrollView
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      {...props}
    />
  );
}

type BottomSheetProps = SheetLook & {
  visible: boolean;
  /**
   * The user wants it closed: by dragging it down, pressing beside it or going back. The owner
   * sets `visible` to false, or leaves it and the sheet stays.
   */
  onClose: () => void;
  /** Runs after each closing, when the sheet is gone from the screen. */
  onDismissed?: () => void;
  /** Without it, the sheet has the theme of the place that opens it. */
  theme?: ThemeName;
  children: ReactNode;
};

/**
 * A sheet from the bottom edge, above all screens. While another screen covers its own, it is
 * hidden and keeps its content; that counts neither as closed nor as dismissed. Sheets that open
 * over others leave them in place.
 */
export function BottomSheet({
  visible,
  onClose,
  onDismissed,
  theme,
  children,
  ...look
}: BottomSheetProps) {
  const { theme: themeAround } = useUniwind();
  const blurTarget = useAppBackdropBlurTarget();
  const [isDrawn, setDrawn] = useState(visible);
  const [closings, setClosings] = useState(0);
  if (visible && !isDrawn) setDrawn(true);

  const newest = useNewest({ visible, onClose });

  const requestClose = () => {
    if (newest().visible) newest().onClose();
  };

  const finishClosing = (byUser: boolean) => {
    // After a drag, the owner does not know yet. Its answer is rendered together with ours, so that
    // `onDismissed` finds the state that follows from it.
    if (byUser) requestClose();
    setDrawn(false);
    setClosings((count) => count + 1);
  };

  const reportDismissal = useEffectEvent(() => onDismissed?.());
  useEffect(() => {
    if (closings > 0) reportDismissal();
  }, [closings]);

  if (!isDrawn) return null;
  return (
    <Portal hostName="bottom-sheets">
      <ScopedTheme key={closings} theme={theme ?? themeAround}>
        <BottomSheetSurface
          {...look}
          open={visible}
          blurTarget={blurTarget}
          onCloseRequest={requestClose}
          onDown={finishClosing}
        >
          <PillButtonsContext value={true}>{children}</PillButtonsContext>
        </BottomSheetSurface>
      </ScopedTheme>
    </Portal>
  );
}
