import type { CampaignPopupProps } from './campaign-popup-props';
import { CreatorUpgradeInvitePopup } from './creator-upgrade-invite-popup';
import { FirstCreationInvitePopup } from './first-creation-invite-popup';
import { FirstCreationRewardPopup } from './first-creation-reward-popup';

/** Chosen here and not in a table, so that a pop-up is loaded when it first shows. */
export function CampaignPopup(props: CampaignPopupProps) {
  switch (props.event.type) {
    case 'FIRST_CREATION_INVITE':
      return <FirstCreationInvitePopup {...props} />;
    case 'FIRST_CREATION_REWARD':
      return <FirstCreationRewardPopup {...props} />;
    default:
      return <CreatorUpgradeInvitePopup {...props} />;
  }
}
