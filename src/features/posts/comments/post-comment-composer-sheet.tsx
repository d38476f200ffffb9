/*
 * A bottom sheet with one text field, which sends either a new comment or an answer, depending on
 * replyTarget. A press on the send button goes through the form's check, then the sign-in gate,
 * then one run of the mutation. Success empties the field, shows a toast and closes the sheet;
 * failure leaves both text and sheet as they are and goes to the failure presenter. The draft
 * lives in this component's form, so the component has to stay mounted while it is hidden.
 */
import { useLingui } from '@lingui/react';
import { ArrowUpIcon } from 'phosphor-react-native/src/icons/ArrowUp';
import { useController } from 'react-hook-form';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Textarea } from '@/components/ui/input';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useReadBefore } from '@/data/make-once';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { commentsBeside } from '@/features/gallery/posts/queries';
import { usePostInteractionFailurePresenter } from '@/features/gallery/posts/social-failures';
import type { GalleryPostComment } from '@/features/gallery/posts/schema';
import { useCreatePostComment } from '@/features/gallery/posts/social-mutations';
import { useOneRun } from '@/lib/one-run';
import { useRestartHold } from '@/lib/restart-hold';
import { useCheckedForm } from '@/lib/use-checked-form';
import { useNewest } from '@/lib/use-newest';
import { returnPath } from '@/navigation/return-path';

import { createPostCommentSchema, LONGEST_COMMENT, replyAddress } from './comment-form';

type PostCommentComposerSheetProps = {
  postId: string;
  /** The comment that is answered; null for a new one. */
  replyTarget: GalleryPostComment | null;
  /**
   * The sheet is shown only while this, socialInteractionsEnabled and visible are all true. If one
   * of the two switches goes off, the sheet hides although the parent still has visible set.
   */
  commentsEnabled: boolean;
  socialInteractionsEnabled: boolean;
  visible: boolean;
  onClose: () => void;
};

/** Keeps what was typed until it has been sent, also while it is closed. */
export function PostCommentComposerSheet({
  postId,
  replyTarget,
  commentsEnabled,
  socialInteractionsEnabled,
  visible,
  onClose,
}: PostCommentComposerSheetProps) {
  const { _ } = useLingui();
  const returnTo = returnPath('/gallery/post', postId);
  const gate = useAuthActionGate(returnTo);
  const present = usePostInteractionFailurePresenter({ returnTo, postId });
  const { mutateAsync: create, isPending } = useCreatePostComment(postId);
  // Takes the root under which the text will land. For an answer to b, which itself stands under
  // a, that is a; for a new comment replyAddress returns an empty object, so it is undefined.
  useReadBefore(commentsBeside(postId, replyAddress(replyTarget).parentId), visible);
  const form = useCheckedForm(createPostCommentSchema, {
    defaultValues: { content: '' },
  });
  const { field, fieldState } = useController({ control: form.control, name: 'content' });
  // Spaces alone count as text here, while the send button appears only once there is something
  // besides spaces.
  useRestartHold(field.value !== '');

  // A running send keeps the replyTarget of the render it started from, so the present one has to
  // be asked for after the wait. They are compared by reference, and null equals null for two new
  // comments.
  const shownTarget = useNewest(replyTarget);
  const send = useOneRun(async (content: string) => {
    try {
      // For a new comment the address adds nothing. For a root a it adds parentId a; for an answer
      // under a it adds parentId a and the id of the answer's author.
      await create({ content, ...replyAddress(replyTarget) });
    } catch (error) {
      present('comment', error);
      // Leaves before the reset, so the text is still in the field for another try.
      return;
    }
    // Typing is ignored while the request is pending, so this does not wipe words added in the
    // meantime. With the value back at '', the condition for the restart hold is false again.
    form.reset();
    showToast(replyTarget ? _('OARU5l' /* Reply sent */) : _('H3XQez' /* Comment sent */));
    // Meanwhile the sheet may have been opened anew, to answer somebody else.
    if (shownTarget() === replyTarget) onClose();
  });
  // The check comes before the gate, so a text that fails it leads to a message under the field
  // and not to signing in. The promise can be dropped, because send catches a failed request
  // itself.
  const submit = form.handleSubmit(({ content }) => gate.run(() => void send(content)));

  // Null for a new comment, so that the label and the placeholder each fall back to their own
  // general text.
  const prompt = replyTarget && _('KrZbQP' /* Reply to {0} */, { 0: replyTarget.author.name });
  const label = prompt ?? _('oVpC8w' /* Write a comment */);
  const { error } = fieldState;
  return (
    <BottomSheet
      accessibilityLabel={label}
      onClose={onClose}
      visible={visible && commentsEnabled && socialInteractionsEnabled}
    >
      <View className="px-panel-inset pb-3">
        <View
          className={cn(
            'min-h-12 flex-row items-end rounded-card border border-input bg-muted-surface pr-2 pl-4',
            error && 'border-destructive',
          )}
        >
          <Textarea
            accessibilityLabel={label}
            autoFocus
            className="my-2.5 max-h-24 min-h-6! flex-1"
            heightMode="content"
            isInvalid={error !== undefined}
            maxLength={LONGEST_COMMENT}
            onBlur={field.onBlur}
            // `editable` would close the keyboard.
            onChangeText={(text) => !isPending && field.onChange(text)}
            placeholder={prompt ?? _('LZB7nf' /* Say something… */)}
            value={field.value}
            variant="bare"
          />
          {field.value.trim() !== '' && (
            <Button
              accessibilityLabel={
                replyTarget ? _('TRfqko' /* Send reply */) : _('C0NbPn' /* Send comment */)
              }
              className="mb-1.5 ml-2 size-8 rounded-full p-0"
              hitSlop={8}
              onPress={submit}
              pending={isPending}
              size="icon"
              variant="inverse"
            >
              <Icon as={ArrowUpIcon} size={16} weight="bold" />
            </Button>
          )}
        </View>
        {error && (
          <Typography aria-live="polite" className="mt-1.5 text-xs text-on-danger-soft">
            {error.message}
          </Typography>
        )}
      </View>
    </BottomSheet>
  );
}
