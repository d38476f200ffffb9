import type { ComponentProps, ComponentType } from 'react';

import type { CreatorUpgradeConfirmationDialog } from '@/features/creator/creator-upgrade-confirmation-dialog';

import type { CreatorGrowthPopupAction } from './popup-rules';
import type { CreatorGrowthPopupEvent, CreatorGrowthState } from './schema';

export type CampaignPopupProps = {
  event: CreatorGrowthPopupEvent;
  state: CreatorGrowthState;
  /** The pop-up stays busy until the promise that it gives has ended. */
  onAction: (action: CreatorGrowthPopupAction) => unknown;
  /** What makes the user a creator; a preview puts something harmless in its place. */
  UpgradeDialog?: ComponentType<ComponentProps<typeof CreatorUpgradeConfirmationDialog>>;
};
