/*
 * The screen on which a community post is written from a text, pictures and a community. It shows
 * a spinner until the user is signed in, then either a notice that posting is off or the form.
 * Publishing runs through the form's check, a latch against double sending, and the upload;
 * success replaces this screen with the new post, and failure opens the latch again and picks a
 * message. While the latch is busy, closing and changing pictures are disabled.
 */
import { useLingui } from '@lingui/react';
import { LockSimpleIcon } from 'phosphor-react-native/src/icons/LockSimple';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useRef } from 'react';
import { useFormState } from 'react-hook-form';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBarAction } from '@/components/ui/app-bar';
import { Button } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { LiveRegion } from '@/components/ui/live-region';
import { PillAction } from '@/components/ui/pill-action';
import { Spinner } from '@/components/ui/spinner';
import { showError, showToast } from '@/components/ui/toast';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { AccountChangedError } from '@/data/upload-in-order';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useGalleryCatalog } from '@/features/gallery/feeds/queries';
import {
  disableGallerySocialInteractions,
  useGallerySocialInteractionsEnabled,
} from '@/features/gallery/posts/social-interactions';
import { UnreadablePictureError } from '@/features/pictures/unreadable-picture';
import { contentModerationErrorMessage, readApiFailure } from '@/lib/api-errors';
import { useRestartHold } from '@/lib/restart-hold';
import { useSubmissionLatch } from '@/lib/submission-latch';
import { useCheckedForm } from '@/lib/use-checked-form';
import { useGoBack } from '@/navigation/go-back';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';
import { Page } from '@/navigation/page';
import { returnPathWith } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { CommunityChoices } from './community-choices';
import { createCommunityPostSchema } from './community-post-schema';
import { PostImages } from './post-images';
import { PostTextField } from './post-text-field';
import { useCommunityPostComposer } from './use-community-post-composer';
import { usePostImages } from './use-post-images';

/**
 * Stands in until the catalog has data, as one array for all renders. As never[] it fits a list of
 * any type.
 */
const NONE: never[] = [];

export function CommunityPostComposerScreen() {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const { communityId: wantedId } = useRouteParams();
  // The community is part of the path, so that the wish for it is not lost on the way through
  // sign-in.
  const returnTo = returnPathWith('/gallery/post/new', { communityId: wantedId });
  const access = useAuthenticatedRoute(returnTo);
  const isOpen = useGallerySocialInteractionsEnabled();
  const goBack = useGoBack();
  const scroller = useRef<ScrollView>(null);

  // Kept by the screen, not by one of its views: what was written survives the end of a session.
  const form = useCheckedForm(createCommunityPostSchema, {
    mode: 'onChange',
    defaultValues: { communityId: wantedId ?? '', content: '' },
  });
  // The form checks on each change, so isValid follows the typing, and reading it here renders the
  // screen again when it turns.
  const { isValid, isDirty } = useFormState({ control: form.control });
  const images = usePostImages();
  // The pictures are not a field of the form, so isDirty knows nothing of them. Pictures without a
  // word of text must count as unsaved work too.
  useRestartHold(isDirty || images.held.length > 0);

  const catalog = useGalleryCatalog({ works: '0' });
  // Of three communities with one closed for posts, two remain. If none remains, the publish
  // button is disabled even when the form is valid.
  const communities =
    catalog.data?.communities.filter(({ postingEnabled }) => postingEnabled) ?? NONE;
  const publication = usePublication();
  // Pictures join the checked values only here. keepDuring goes along because the running request
  // first exists inside publish.
  const submit = form.handleSubmit((values) =>
    publication.publish({ ...values, images: images.held }, images.keepDuring),
  );

  // This and the next return stand below all the hooks, since React needs the same hooks in the
  // same order in each render.
  if (access !== 'authenticated') {
    return (
      <View className="flex-1 items-center justify-center bg-background">
        <Spinner />
      </View>
    );
  }
  // This can change while somebody is writing: a SOCIAL_DISABLED failure switches social
  // interactions off, and the notice then takes the place of the form.
  if (!isOpen) return <PostingLocked onBack={goBack} />;
  const { isBusy, uploadProgress } = publication;
  return (
    <Page
      avoidsKeyboard
      leading={
        <AppBarAction
          accessibilityLabel={_('MEliTy' /* Close without publishing */)}
          disabled={isBusy}
          edge="leading"
          onPress={goBack}
        >
          <Icon as={XIcon} size={APP_BAR_LAYOUT.actionIconSize} />
        </AppBarAction>
      }
      title={_('tvEK-e' /* New post */)}
      trailing={
        <Button
          accessibilityLabel={_('tvEK-e' /* New post */)}
          className="px-4"
          disabled={!isValid || communities.length === 0}
          onPress={submit}
          pending={isBusy}
          size="sm"
          testID="post-publish-action"
        >
          {_('YDMcHi' /* Publish */)}
        </Button>
      }
    >
      <ScrollView
        ref={scroller}
        contentContainerClassName="w-full max-w-reading gap-6 self-center px-4 pt-2"
        contentContainerStyle={{ paddingBottom: insets.bottom + 28 }}
        keyboardShouldPersistTaps="handled"
      >
        <PostTextField control={form.control} />
        <PostImages disabled={isBusy} {...images} />
        <CommunityChoices
          catalog={catalog}
          communities={communities}
          form={form}
          wantedId={wantedId}
        />
        {uploadProgress && (
          <LiveRegion
            className="flex-row items-center gap-2"
            // Below many pictures, nobody would see how far it is.
            onLayout={() => scroller.current?.scrollToEnd()}
          >
            <Spinner size="sm" />
            <Typography className="text-sm text-muted-foreground">
              {_('Ao2XPr' /* Uploading images {0}/{1} */, {
                0: uploadProgress.completed,
                1: uploadProgress.total,
              })}
            </Typography>
          </LiveRegion>
        )}
      </ScrollView>
    </Page>
  );
}

/**
 * Derived from the composer hook, so that a change to what its publish accepts shows up here as a
 * type error.
 */
type PostInput = Parameters<ReturnType<typeof useCommunityPostComposer>['publish']>[0];

/** Publishes once, and leads to the post. */
function usePublication() {
  const { _ } = useLingui();
  const latch = useSubmissionLatch('post');
  const { publish: send, uploadProgress } = useCommunityPostComposer();
  const present = usePublishFailurePresenter();
  const navigateWhenFocused = useNavigateWhenFocused();
  const publish = async (input: PostInput, keepDuring: (use: Promise<unknown>) => void) => {
    // The latch is taken before anything is sent, so a second tap during a publication ends here
    // without starting another post.
    if (!latch.begin()) return;
    try {
      const post = send(input);
      // The pictures are in use until the request ends, so its promise is handed over before
      // waiting for it.
      keepDuring(post);
      const { id } = await post;
      // Kept after success, unlike after a failure: the form is still on screen until the
      // navigation happens, and must not send the same post again.
      latch.retain();
      showToast(_('oInmzW' /* Post published */));
      // Replacing rather than pushing means that going back from the post does not lead to the
      // form that was just sent.
      navigateWhenFocused(({ replace }) =>
        replace({ pathname: '/gallery/post/[id]', params: { id } }),
      );
    } catch (error) {
      // Done for each failure, including the one about which the presenter stays silent; otherwise
      // the publish button would stay busy.
      latch.release();
      present(error);
    }
  };
  return { publish, uploadProgress, isBusy: latch.busy };
}

function usePublishFailurePresenter(): (error: unknown) => void {
  const { _ } = useLingui();
  return (error) => {
    // Another user is signed in by now, whom this failure does not concern.
    if (error instanceof AccountChangedError) return;
    const { code } = readApiFailure(error);
    // Handled first and with a return, so that the general error does not follow. The toast is a
    // piece of information, since trying again would not help for now.
    if (code === 'SOCIAL_DISABLED') {
      disableGallerySocialInteractions();
      showToast({ text: _('qrzcxK' /* Posting is off for now */), preset: 'info' });
      return;
    }
    // Without a moderation message, the ?? below falls through to text. A moderation message wins
    // over the others.
    const review = contentModerationErrorMessage(error, {
      rejected: _('9I04u9' /* Content didn't pass the safety review */),
      unavailable: _('ml3Ci8' /* Content review is unavailable */),
    });
    const isTooLarge = code === 'FILE_TOO_LARGE' || code === 'PAYLOAD_TOO_LARGE';
    // Size is tested first, then readability. An UnreadablePictureError without a size code asks
    // for another picture, and a failure that fits neither, such as a lost connection, gets the
    // general request to try again.
    const text = isTooLarge
      ? _('NuhbiD' /* An image is too large */)
      : error instanceof UnreadablePictureError
        ? _('a17rj_' /* Couldn't read this image. Try another one. */)
        : _('eU0B_E' /* Couldn't publish this. Please try again. */);
    showError(review ?? text);
  };
}

/**
 * Drawn without Page and so without its close button, which makes the pill the way back that this
 * view itself offers. For the same reason it sets its own safe area padding.
 */
function PostingLocked({ onBack }: { onBack: () => void }) {
  const { _ } = useLingui();
  return (
    <View className="flex-1 bg-background py-safe">
      <EmptyState
        description={_('dnQBbz' /* You can still look around */)}
        icon={LockSimpleIcon}
        title={_('qrzcxK' /* Posting is off for now */)}
      >
        <PillAction onPress={onBack}>{_('DUZtEW' /* Back to community */)}</PillAction>
      </EmptyState>
    </View>
  );
}
