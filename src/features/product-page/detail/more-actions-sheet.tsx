/*
 * Offers a bottom sheet with buttons for orders, the cart and reporting the product. Each button
 * closes the sheet first and leaves the navigation to a helper that runs it after dismissal. The
 * parent owns the visibility, and the sheet asks for a change through onClose.
 */
import { useLingui } from '@lingui/react';
import { CubeIcon } from 'phosphor-react-native/src/icons/Cube';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { WarningIcon } from 'phosphor-react-native/src/icons/Warning';
import { View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { SheetHeader } from '@/components/ui/sheet-header';
import { ToolButton } from '@/components/ui/tool-button';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

type MoreActionsSheetProps = {
  visible: boolean;
  onClose: () => void;
  productId: string;
  ownerId?: string;
  ownerName?: string;
};

/** Shortcuts to what the user bought and chose, and the way to report a product. */
export function MoreActionsSheet({
  visible,
  onClose,
  productId,
  ownerId,
  ownerName,
}: MoreActionsSheetProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  // The two belong together: closeThen takes the action, and onDismissed has to be passed to the
  // sheet so that the helper hears when it is gone.
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  // Returns a handler and does nothing by itself, so calling open('/cart') during render is fine.
  // Its parameter type is taken from push, which makes the compiler check each route.
  const open = (href: Parameters<typeof navigation.push>[0]) => () =>
    closeThen(() => navigation.push(href));
  // A missing or empty owner id or name is left out of the parameters altogether. The const
  // assertion keeps the pathname a literal, as typed routes require.
  const report = {
    pathname: '/moderation/report',
    params: {
      targetType: 'product',
      targetId: productId,
      ...(ownerId && { ownerId }),
      ...(ownerName && { ownerName }),
    },
  } as const;
  const title = _('Di4RA7' /* More features */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <SheetHeader crossSize={20} onClose={onClose} title={title} />
      <View className="flex-row gap-4 px-4 pt-3 pb-4">
        <ToolButton icon={CubeIcon} label={_('-u6Dl9' /* Orders */)} onPress={open('/orders')} />
        <ToolButton
          icon={ShoppingCartIcon}
          label={_('ODM69W' /* Cart */)}
          onPress={open('/cart')}
        />
      </View>
      <View className="mx-4 h-px bg-border/50" />
      <View className="flex-row px-4 pt-4 pb-6">
        <ToolButton icon={WarningIcon} label={_('6kNR_H' /* Report */)} onPress={open(report)} />
      </View>
    </BottomSheet>
  );
}
