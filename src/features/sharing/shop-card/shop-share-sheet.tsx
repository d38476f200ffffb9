import { useLingui } from '@lingui/react';
import { LinkSimpleIcon } from 'phosphor-react-native/src/icons/LinkSimple';
import { ProhibitIcon } from 'phosphor-react-native/src/icons/Prohibit';
import { WarningIcon } from 'phosphor-react-native/src/icons/Warning';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { ToolButton } from '@/components/ui/tool-button';
import { useModeration } from '@/features/moderation/mutations';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { ShareChannelsSheet, ShareToolRow } from '../share-channels';
import { type SharedShop, useShopShare } from './use-shop-share';

type ShopShareSheetProps = {
  visible: boolean;
  onClose: () => void;
  shop: SharedShop;
  /** Other people's shops can also be reported and blocked. */
  isOwnShop?: boolean;
};

/** Sends a shop on. */
export function ShopShareSheet({ visible, onClose, shop, isOwnShop = false }: ShopShareSheetProps) {
  const { _ } = useLingui();
  const { shareToWechat, shareToMoments, shareViaSystem, copyLink } = useShopShare(shop);
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  return (
    <ShareChannelsSheet
      actions={{
        wechat: () => closeThen(shareToWechat),
        moments: () => closeThen(shareToMoments),
        system: () => closeThen(shareViaSystem),
      }}
      extra={<ShopTools copyLink={copyLink} isOwnShop={isOwnShop} run={closeThen} shop={shop} />}
      onClose={onClose}
      onDismissed={onDismissed}
      title={_('8Apk-g' /* Share */)}
      visible={visible}
    />
  );
}

type ShopToolsProps = {
  shop: SharedShop;
  isOwnShop: boolean;
  copyLink: () => unknown;
  /** Does it once the sheet has closed. */
  run: (action: () => void) => void;
};

export function ShopTools({ shop, isOwnShop, copyLink, run }: ShopToolsProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { confirmBlock } = useModeration();
  const { id, name, image } = shop;
  const report = () =>
    navigation.push({
      pathname: '/moderation/report',
      params: { targetType: 'shop', targetId: id, ownerId: id, ownerName: name },
    });
  const block = () => confirmBlock({ userId: id, name, ...(image && { avatar: image }) });
  return (
    <ShareToolRow>
      <ToolButton
        icon={LinkSimpleIcon}
        label={_('xLz7N-' /* Copy link */)}
        onPress={() => run(copyLink)}
      />
      {!isOwnShop && (
        <>
          <ToolButton
            icon={WarningIcon}
            label={_('6kNR_H' /* Report */)}
            onPress={() => run(report)}
          />
          <ToolButton
            icon={ProhibitIcon}
            label={_('FN-OUg' /* Block */)}
            onPress={() => run(block)}
          />
        </>
      )}
    </ShareToolRow>
  );
}
