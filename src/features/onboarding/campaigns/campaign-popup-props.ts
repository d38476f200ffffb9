import type { CreatorGrowthPopupEvent, CreatorGrowthState } from '../creator-growth';
import type { CreatorGrowthPopupAction } from '../popup-rules';

export type CampaignPopupProps = {
  event: CreatorGrowthPopupEvent;
  state: CreatorGrowthState;
  /** An answer is under way. */
  submitting: boolean;
  onAction: (action: CreatorGrowthPopupAction) => void;
};
