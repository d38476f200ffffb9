/*
 * Offers buttons that raise toasts, a confirming alert and a dialog. Toasts and the alert are
 * opened by plain function calls and need no state here, while the dialog is controlled by a flag
 * kept in its own component. Confirming the alert and finishing the dialog both end in a toast,
 * which shows that the accepting path has run.
 */
import { useLingui } from '@lingui/react';
import { SquaresFourIcon } from 'phosphor-react-native/src/icons/SquaresFour';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { useState } from 'react';
import { View } from 'react-native';

import { confirm } from '@/components/ui/alert-dialog';
import { Button } from '@/components/ui/button';
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/components/ui/dialog';
import { Icon } from '@/components/ui/icon';
import { showError, showToast } from '@/components/ui/toast';

export function OverlaySection() {
  const { _ } = useLingui();
  // Rebuilt on each render, so the texts come from the current `_`. Nothing is asked until the
  // button is pressed.
  const ask = () =>
    confirm({
      title: _('DDcl1C' /* Confirm Action */),
      message: _('pA6Q3V' /* Confirming shows a toast */),
      label: _('7HDCCc' /* Confirm */),
      // The toast sits inside the callback, not after `confirm`, so that it waits for the answer.
      // A bare string is enough when no preset is wanted.
      onConfirm: () => showToast(_('H6_2gR' /* Confirmed */)),
    });
  return (
    <>
      <View className="flex-row flex-wrap gap-2">
        <Button
          onPress={() =>
            showToast({ text: _('DRb7JQ' /* Operation successful */), preset: 'success' })
          }
          size="sm"
          variant="secondary"
        >
          {_('dkSgmO' /* Success toast */)}
        </Button>
        <Button
          onPress={() => showError(_('sDygMv' /* An error toast */))}
          size="sm"
          variant="secondary"
        >
          {_('TooezE' /* Error toast */)}
        </Button>
        <Button
          onPress={() => showToast({ text: _('o4D4nt' /* An info toast */), preset: 'info' })}
          size="sm"
          variant="secondary"
        >
          {_('yx90KF' /* Info toast */)}
        </Button>
      </View>
      <Button accessibilityLabel={_('zeca3A' /* Open alert */)} onPress={ask} variant="outline">
        <Icon as={WarningCircleIcon} size={20} />
        <Button.Label>{_('zeca3A' /* Open alert */)}</Button.Label>
      </Button>
      <DialogSample />
    </>
  );
}

/**
 * Keeps the open flag out of the section above, so opening or closing the dialog does not render
 * the toast buttons again.
 */
function DialogSample() {
  const { _ } = useLingui();
  const [isOpen, setIsOpen] = useState(false);
  // The dialog follows `isOpen`, so Done has to clear the flag itself. The Close button carries no
  // handler of its own and relies on `DialogClose`, so this toast belongs to Done alone.
  const finish = () => {
    setIsOpen(false);
    showToast(_('REJxIo' /* Dialog finished */));
  };
  // Used for the visible heading and for the accessibility label, which keeps the two the same.
  const title = _('WatMrM' /* Dialog title */);
  return (
    <View>
      <Button accessibilityLabel={_('dpvfH8' /* Open dialog */)} onPress={() => setIsOpen(true)}>
        <Icon as={SquaresFourIcon} size={20} />
        <Button.Label>{_('dpvfH8' /* Open dialog */)}</Button.Label>
      </Button>
      <Dialog onOpenChange={setIsOpen} open={isOpen}>
        <DialogContent accessibilityLabel={title}>
          <DialogHeader>
            <DialogTitle>{title}</DialogTitle>
            <DialogDescription>{_('TKF0Dq' /* What to decide */)}</DialogDescription>
          </DialogHeader>
          <DialogFooter className="flex-row">
            <DialogClose asChild>
              <Button className="flex-1" variant="outline">
                {_('GS2Ofk' /* Close */)}
              </Button>
            </DialogClose>
            <Button className="flex-1" onPress={finish}>
              {_('YKFpnB' /* Done */)}
            </Button>
          </DialogFooter>
        </DialogContent>
      </Dialog>
    </View>
  );
}
