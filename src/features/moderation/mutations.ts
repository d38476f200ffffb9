import { useLingui } from '@lingui/react';
import { usePathname } from 'expo-router';

import { confirm } from '@/components/ui/alert-dialog';
import { showError, showToast } from '@/components/ui/toast';
import { keptForViewer } from '@/data/kept-for';
import { trackViewer } from '@/data/session';
import { useWrite } from '@/data/write';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { placesOfFollows } from '@/features/gallery/keys';
import { extractApiErrorCode } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { queryClient } from '@/lib/query-client';

import { moderationKeys, blockUserGateway, submitReportGateway, unblockUserGateway } from './api';
import { type BlockRecord, useModerationStore } from './moderation-store';
import type { ReportInput } from './schema';

export type BlockTarget = Pick<BlockRecord, 'userId' | 'name' | 'avatar'>;

const subject = (userId: string) => `block ${userId}`;

export const useBlockUser = () =>
  useWrite({
    subject: ({ userId }: BlockTarget) => subject(userId),
    repeatable: 'change',
    send: async ({ userId, name, avatar }) => {
      const { addBlock, removeBlock } = useModerationStore.getState();
      const block = { userId, name, avatar, blockedAt: Date.now(), ...keptForViewer() };
      await changeBlocks({
        apply: () => addBlock(block),
        undo: () => removeBlock(userId),
        send: () => blockUserGateway(userId),
      });
      return block;
    },
    // It also ends that the two follow each other.
    outdates: placesOfFollows,
    onError: (error) => {
      switch (extractApiErrorCode(error)) {
        case 'INVALID_TARGET':
          showError(i18n._('P3M-vr' /* You can't block this user */));
          break;
        case 'NOT_FOUND':
          showToast({ text: i18n._('fJIEEf' /* This user no longer exists */), preset: 'info' });
          break;
        default:
          showFailure();
      }
    },
  });

export const useUnblockUser = () =>
  useWrite({
    subject,
    repeatable: 'change',
    send: (userId: string) => {
      const { blocks, addBlock, removeBlock } = useModerationStore.getState();
      const block = blocks[userId];
      return changeBlocks({
        apply: () => removeBlock(userId),
        undo: () => block && addBlock(block),
        send: () => unblockUserGateway(userId),
      });
    },
    onError: showFailure,
  });

type BlocksChange = { apply: () => void; undo: () => void; send: () => Promise<void> };

/** Changes the phone's own list at once, and takes that back if the server refuses. */
async function changeBlocks({ apply, undo, send }: BlocksChange): Promise<void> {
  const isSameViewer = trackViewer();
  apply();
  try {
    await send();
  } catch (error) {
    if (isSameViewer()) {
      undo();
      // The server says who is blocked. An equal list would not be taken over again.
      void queryClient.resetQueries({ queryKey: moderationKeys.blocks() });
    }
    throw error;
  }
  // The server's list may have arrived meanwhile, as it was before.
  if (isSameViewer()) apply();
}

const showFailure = () => showError(i18n._('jOW5WY' /* That didn't work. … */));

export const useReportContent = () =>
  useWrite({
    repeatable: false,
    send: (report: ReportInput) => submitReportGateway(report),
    onError: (error) => {
      switch (extractApiErrorCode(error)) {
        case 'INVALID_TARGET':
          showError(i18n._('dG0Cl8' /* This can't be reported */));
          break;
        case 'NOT_FOUND':
          showToast({
            text: i18n._('4MHadN' /* Reported item no longer exists */),
            preset: 'info',
          });
          break;
        case 'RATE_LIMITED':
          showError(i18n._('AO-t1B' /* Daily report limit reached, try again tomorrow */));
          break;
        default:
          showError(i18n._('bmTqic' /* Your report wasn't sent. … */));
      }
    },
  });

/** Blocks people and ends that, for a signed-in user. Both show at once, until the server refuses. */
export function useModeration() {
  const { _ } = useLingui();
  const gate = useAuthActionGate(usePathname());
  const { mutateAsync: block } = useBlockUser();
  const { mutateAsync: unblock } = useUnblockUser();

  const report = (change: Promise<unknown>, success: string) =>
    change.then(
      () => showToast({ text: success, preset: 'success' }),
      // The mutation has said why.
      () => {},
    );
  return {
    confirmBlock: (target: BlockTarget) =>
      gate.run(() =>
        confirm({
          title: _('J0pPXx' /* Block this user? */),
          message: _('ObH5Cr' /* You'll stop following each other. If they sell products, … */),
          label: _('iObhaD' /* Block */),
          isDestructive: true,
          onConfirm: () => void report(block(target), _('NLreEy' /* Blocked */)),
        }),
      ),
    confirmUnblock: (userId: string) =>
      gate.run(() => void report(unblock(userId), _('4ZJw7X' /* Unblocked */))),
  };
}
