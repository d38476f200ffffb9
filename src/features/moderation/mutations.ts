import { useLingui } from '@lingui/react';
import { usePathname } from 'expo-router';

import { confirm } from '@/components/ui/alert-dialog';
import { showError, showToast } from '@/components/ui/toast';
import { keptForViewer } from '@/data/kept-for';
import { trackViewer } from '@/data/session';
import { useWrite } from '@/data/write';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { extractApiErrorCode, isUnauthorizedError } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { queryClient } from '@/lib/query-client';

import { moderationKeys, blockUserGateway, submitReportGateway, unblockUserGateway } from './api';
import { type BlockRecord, useModerationStore } from './moderation-store';
import type { ReportInput } from './report';

export type BlockTarget = Pick<BlockRecord, 'userId' | 'name' | 'avatar'>;

const subject = (userId: string) => `block ${userId}`;

export const useBlockUser = () =>
  useWrite({
    subject: ({ userId }: BlockTarget) => subject(userId),
    repeatable: 'change',
    send: async ({ userId, name, avatar }) => {
      const { addBlock, removeBlock } = useModerationStore.getState();
      const isSameViewer = trackViewer();
      const block = { userId, name, avatar, blockedAt: Date.now(), ...keptForViewer() };
      addBlock(block);
      try {
        await blockUserGateway(userId);
      } catch (error) {
        if (isSameViewer()) {
          removeBlock(userId);
          readBlocksAgain();
        }
        throw error;
      }
      // A list that was read meanwhile came without it.
      if (isSameViewer() && !useModerationStore.getState().blocks[userId]) addBlock(block);
      return block;
    },
    onError: (error) => {
      if (isUnauthorizedError(error)) return;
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
    send: async (userId: string) => {
      const { blocks, addBlock, removeBlock } = useModerationStore.getState();
      const isSameViewer = trackViewer();
      const block = blocks[userId];
      removeBlock(userId);
      try {
        await unblockUserGateway(userId);
      } catch (error) {
        if (isSameViewer()) {
          if (block) addBlock(block);
          readBlocksAgain();
        }
        throw error;
      }
      // A list that was read meanwhile still had it.
      if (isSameViewer()) removeBlock(userId);
    },
    onError: (error) => {
      if (!isUnauthorizedError(error)) showFailure();
    },
  });

/** After a failure, the server says who is blocked. An equal list would not be taken over again. */
const readBlocksAgain = () => void queryClient.resetQueries({ queryKey: moderationKeys.blocks() });

const showFailure = () => showError(i18n._('jOW5WY' /* That didn't work. … */));

export const useReportContent = () =>
  useWrite({
    send: (report: ReportInput) => submitReportGateway(report),
    onError: (error) => {
      if (isUnauthorizedError(error)) return;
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

  const report = async (change: Promise<unknown>, success: string) => {
    try {
      await change;
      showToast({ text: success, preset: 'success' });
    } catch (error) {
      gate.recoverAuthentication(error);
    }
  };
  return {
    confirmBlock: (target: BlockTarget) =>
      gate.run(() =>
        confirm({
          title: _('J0pPXx' /* Block this user? */),
          message: _('ObH5Cr' /* Their product pages will remind you … */),
          label: _('iObhaD' /* Block */),
          isDestructive: true,
          onConfirm: () => void report(block(target), _('NLreEy' /* Blocked */)),
        }),
      ),
    confirmUnblock: (userId: string) =>
      gate.run(() => void report(unblock(userId), _('4ZJw7X' /* Unblocked */))),
  };
}
