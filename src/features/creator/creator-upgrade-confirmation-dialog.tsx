import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { showToast } from '@/components/ui/toast';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';
import { getCommerceRecoveryAction } from '@/data/recovery-action';

import { CampaignPopupShell } from './campaign-popup-shell';
import { useBecomeCreator } from './mutations';

type CreatorUpgradeConfirmationDialogProps = {
  onDismiss: () => unknown;
  /** The user is a creator now, or was one already. The dialog stays busy until this has ended. */
  onUpgraded: () => unknown;
};

const MARGIN = 24;

/** Says what it means to be a creator, and makes the user one. Its owner removes it afterwards. */
export function CreatorUpgradeConfirmationDialog({
  onDismiss,
  onUpgraded,
}: CreatorUpgradeConfirmationDialogProps) {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const becomeCreator = useBecomeCreator();
  const [error, setError] = useState<string | null>(null);

  const describe = (failure: unknown) => {
    const { kind } = getCommerceRecoveryAction(failure);
    if (kind === 'refresh-creator-task') {
      return _('1msQKg' /* Upgrade requirements are not met yet. Please try again later. */);
    }
    return kind === 'reauthenticate'
      ? _('Cow9_J' /* Your session has expired. Please sign in and try again. */)
      : _('frgspT' /* Upgrade failed. Please try again. */);
  };
  const upgrade = async () => {
    setError(null);
    try {
      await becomeCreator();
    } catch (failure) {
      setError(describe(failure));
      return;
    }
    await onUpgraded();
    showToast(_('wjbiDd' /* Upgrade complete */));
  };

  const steps = [
    {
      title: _('Mz0CgC' /* Unlock creator status */),
      description: _('tQWmKN' /* You meet the requirements. Once confirmed, it's permanent. */),
    },
    {
      title: _('rGG3z8' /* Put your products up for sale */),
      description: _('Jd2LBO' /* Set your own price, and anyone can buy your designs */),
    },
    {
      title: _('UOQRO6' /* Earn from every sale */),
      description: _('u1HH7m' /* What buyers pay above the cost is yours to withdraw */),
    },
  ];

  return (
    <CampaignPopupShell
      accessibilityLabel={_('vwuglz' /* Confirm creator upgrade */)}
      onAction={(action) => (action === 'PRIMARY_CTA' ? upgrade() : onDismiss())}
    >
      {({ disabled, requestAction }) => (
        <View
          className="flex-1 items-center justify-center px-6"
          style={{ paddingTop: insets.top + MARGIN, paddingBottom: insets.bottom + MARGIN }}
        >
          <Panel className="w-full max-w-dialog shrink overflow-hidden p-0">
            <ScrollView
              alwaysBounceVertical={false}
              className="grow-0"
              contentContainerClassName="px-6 pt-6 pb-3"
              showsVerticalScrollIndicator={false}
            >
              <Typography align="center" className="px-8 text-lg" role="heading" weight="bold">
                {_('sp4psS' /* Become a verified creator */)}
              </Typography>
              <View className="mt-6 gap-4">
                {steps.map(({ title, description }, index) => (
                  <View key={title} className="flex-row gap-3">
                    <Typography className="min-w-4 text-content-brand" weight="bold">
                      {index + 1}.
                    </Typography>
                    <View className="flex-1 gap-0.5">
                      <Typography weight="bold">{title}</Typography>
                      <Typography className="text-sm" color="muted">
                        {description}
                      </Typography>
                    </View>
                  </View>
                ))}
              </View>
              {error && (
                <Typography
                  align="center"
                  aria-live="polite"
                  className="mt-4 text-sm text-on-danger-soft"
                >
                  {error}
                </Typography>
              )}
              <Button
                accessibilityLabel={_('ymU7Rc' /* Confirm upgrade */)}
                className="mt-6 w-full"
                onPress={() => requestAction('PRIMARY_CTA')}
                pending={disabled}
                size="lg"
              >
                {_('ymU7Rc' /* Confirm upgrade */)}
              </Button>
              <Button
                className="mt-1 min-h-12 w-full"
                disabled={disabled}
                onPress={() => requestAction('DISMISSED')}
                variant="link"
              >
                {_('2hbphx' /* Not now */)}
              </Button>
            </ScrollView>
            <Button
              accessibilityLabel={_('ZeU_vH' /* Close upgrade confirmation */)}
              className="absolute top-4 right-4 size-8"
              disabled={disabled}
              hitSlop={12}
              onPress={() => requestAction('DISMISSED')}
              size="icon"
              variant="ghost"
            >
              <Icon as={XIcon} className="text-icon-secondary" size={16} />
            </Button>
          </Panel>
        </View>
      )}
    </CampaignPopupShell>
  );
}
