import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { QuestionIcon } from 'phosphor-react-native/src/icons/Question';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { type ReactNode, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { Image } from '@/components/ui/image';
import { LiveRegion } from '@/components/ui/live-region';
import { Spinner } from '@/components/ui/spinner';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { apiErrorMessage, isApiErrorCode } from '@/lib/api-errors';
import { useOneRun } from '@/lib/one-run';
import { pickPicture } from '@/lib/pick-pictures';
import { useRestartHold } from '@/lib/restart-hold';
import { Page } from '@/navigation/page';
import { useRouteParams } from '@/navigation/route-params';
import { deleteFile } from '@/platform/files';

import { usePersonas } from '../queries';
import { quizTypeOf } from '../quiz/schema';
import { prepareAvatarPhoto } from './avatar-photo';
import { AvatarResult } from './avatar-result';
import { AvatarSetup } from './avatar-setup';
import { codeOptions } from './code-options';
import { CodePickerSheet } from './code-picker-sheet';
import { BreathingCode, IndeterminateBar } from './drawing-motion';
import { useCreateAvatarTask, useRegenerateAvatar } from './mutations';
import { getAvatarRefetchInterval, shouldStopPolling, useAvatarTask } from './queries';
import type { AvatarTask } from './schema';

/** Guests have no use for this screen itself. */
const GUESTS_RETURN_TO = '/meme/mbti';

/** Draws an avatar of a personality type from a photo. */
export function MbtiAvatarScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const { bottom } = useSafeAreaInsets();
  const { kind: kindParam, code: firstCode = '', codes } = useRouteParams();
  const kind = quizTypeOf(kindParam);

  const isSignedIn = useAuthenticatedRoute(GUESTS_RETURN_TO) === 'authenticated';
  // Without a path: whose session has ended comes back to the photo and the avatar.
  const gate = useAuthActionGate();
  const personas = usePersonas(kind, isSignedIn);
  const options = codeOptions(kind, personas.data, codes);

  const [code, setCode] = useState(firstCode);
  const [isPickerOpen, setIsPickerOpen] = useState(false);
  const { photo, setPhoto, isPreparing, pickPhoto } = usePhoto();

  const [taskId, setTaskId] = useState<string | null>(null);
  const [isRegenerated, setIsRegenerated] = useState(false);
  const { task, failures, refetch } = useAvatarTask(taskId);
  const creation = useCreateAvatarTask();
  const regeneration = useRegenerateAvatar();
  // Nothing leads back to an avatar that is being drawn, or to a photo that was just chosen.
  useRestartHold(taskId !== null || photo !== null);

  const follow = (started: { taskId: string }, again: boolean) => {
    setIsRegenerated(again);
    setTaskId(started.taskId);
  };
  const showFailure = (error: unknown, text: string) => showError(apiErrorMessage(error, text));

  const start = useOneRun(async () => {
    if (!photo || !code || !gate.run()) return;
    try {
      follow(await creation.mutateAsync({ photoUri: photo, kind, code }), false);
    } catch (error) {
      showFailure(error, _('NxgXsB' /* The avatar couldn't be started. Please try again. */));
    }
  });

  const regenerate = useOneRun(async (newCode?: string) => {
    if (taskId === null || !gate.run()) return;
    try {
      const started = await regeneration.mutateAsync({ taskId, code: newCode });
      if (newCode) setCode(newCode);
      follow(started, true);
    } catch (error) {
      if (!isApiErrorCode(error, 'INVALID_INPUT')) {
        showFailure(error, _('G0Fh0T' /* Couldn't draw it again. Please try again later. */));
        return;
      }
      showError(_('l0Sk3i' /* This avatar can no longer be changed. Start a new one. */));
      // Only a failed avatar is put away: one still being drawn, or not saved yet, would be lost.
      if (task?.status === 'FAILED') setTaskId(null);
    }
  });

  const askAgain = async () => {
    const { error } = await refetch();
    gate.recoverAuthentication(error);
  };

  const chooseCode = (chosen: string) => {
    if (taskId === null) setCode(chosen);
    else void regenerate(chosen);
  };
  const pickAnotherPhoto = () => {
    setTaskId(null);
    setPhoto(null);
  };

  if (!isSignedIn) {
    return (
      <View className="flex-1 items-center justify-center bg-background">
        <Spinner />
      </View>
    );
  }

  const content = () => {
    if (taskId === null) {
      if (kind === 'sbti' && !code && options.length === 0) {
        return (
          <EmptyState
            icon={QuestionIcon}
            title={_('boXOQV' /* We don't know your SBTI type yet */)}
          >
            <Button
              onPress={() =>
                router.replace({ pathname: '/meme/mbti/quiz', params: { type: 'sbti' } })
              }
            >
              {_('QcBPmU' /* Start the quiz */)}
            </Button>
          </EmptyState>
        );
      }
      return (
        <AvatarSetup
          code={code}
          isPreparing={isPreparing}
          isStarting={creation.isPending}
          name={options.find((option) => option.code === code)?.cn}
          onChangeCode={options.length > 0 ? () => setIsPickerOpen(true) : undefined}
          onPickPhoto={pickPhoto}
          onStart={start}
          photo={photo}
        />
      );
    }
    if (task?.status === 'DONE' && task.resultUrl) {
      return <AvatarResult key={task.resultUrl} subtitle={task.subtitle} url={task.resultUrl} />;
    }
    if (task?.status === 'FAILED') {
      return (
        <Failure
          errorCode={task.errorCode}
          isBusy={regeneration.isPending}
          onPickAnother={pickAnotherPhoto}
          onRegenerate={() => regenerate()}
        />
      );
    }
    if (shouldStopPolling(failures) || isSilent(task)) {
      return (
        <Notice
          icon={CloudSlashIcon}
          title={_('zESwZR' /* Couldn't check your avatar's progress */)}
        >
          <Button onPress={askAgain}>{_('YvXpzm' /* Try again */)}</Button>
        </Notice>
      );
    }
    return (
      <Drawing
        code={code}
        isDrawing={isRegenerated || task?.status === 'IMAGE_RUNNING'}
        photo={photo}
      />
    );
  };

  return (
    <Page title={_('9LhN6-' /* Personality Avatar */)}>
      <ScrollView
        contentContainerClassName="grow px-5 pt-3"
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
        showsVerticalScrollIndicator={false}
      >
        {content()}
      </ScrollView>
      <CodePickerSheet
        errored={personas.isError}
        loading={personas.isPending}
        onClose={() => setIsPickerOpen(false)}
        onRetry={personas.refetch}
        onSelect={chooseCode}
        options={options}
        selected={code || null}
        visible={isPickerOpen}
      />
    </Page>
  );
}

/** The server has stopped reporting on an unfinished task, and the user would wait for ever. */
const isSilent = (task: AvatarTask | undefined) =>
  task !== undefined && getAvatarRefetchInterval(task) === false;

function usePhoto() {
  const { _ } = useLingui();
  const [photo, setPhoto] = useState<string | null>(null);
  const [isPreparing, setIsPreparing] = useState(false);
  const pickPhoto = useOneRun(async () => {
    try {
      const picked = await pickPicture();
      if (!picked) return;
      setIsPreparing(true);
      setPhoto(await prepareAvatarPhoto(picked).finally(() => deleteFile(picked.uri)));
    } catch {
      showError(_('MWi0Ug' /* This photo couldn't be prepared. Try another one. */));
    }
    setIsPreparing(false);
  });
  return { photo, setPhoto, isPreparing, pickPhoto };
}

const PHOTO_FAILURES = ['VL_FAILED', 'VL_PARSE_FAILED'];

type FailureProps = {
  errorCode: string | null | undefined;
  isBusy: boolean;
  onPickAnother: () => void;
  onRegenerate: () => void;
};

function Failure({ errorCode, isBusy, onPickAnother, onRegenerate }: FailureProps) {
  const { _ } = useLingui();
  if (errorCode && PHOTO_FAILURES.includes(errorCode)) {
    return (
      <Notice
        icon={WarningCircleIcon}
        title={_('pqtojl' /* We can't make out a face in this photo. Try another one. */)}
      >
        <Button onPress={onPickAnother}>{_('GQrjyM' /* Pick another photo */)}</Button>
      </Notice>
    );
  }
  return (
    <Notice
      icon={WarningCircleIcon}
      title={
        errorCode === 'IMAGE_FAILED'
          ? _('dmP5KY' /* The avatar didn't come out */)
          : _('pXAB2f' /* It didn't work out this time */)
      }
    >
      <Button onPress={onRegenerate} pending={isBusy}>
        {_('97t_Jz' /* Try Again */)}
      </Button>
    </Notice>
  );
}

type NoticeProps = { icon: typeof WarningCircleIcon; title: string; children: ReactNode };

const Notice = (props: NoticeProps) => <EmptyState aria-live="polite" {...props} />;

type DrawingProps = { photo: string | null; code: string; isDrawing: boolean };

/** While the server looks at the photo and then draws. */
function Drawing({ photo, code, isDrawing }: DrawingProps) {
  const { _ } = useLingui();
  return (
    <View className="flex-1 items-center justify-center gap-5 pb-16">
      {photo && (
        <Image
          accessible={false}
          className="size-30 rounded-card"
          imageDelivery="source"
          source={photo}
        />
      )}
      {code ? <BreathingCode code={code} /> : null}
      <IndeterminateBar width={200} />
      <LiveRegion className="items-center gap-1">
        <View className="flex-row items-center gap-2">
          <Spinner size="sm" />
          <Typography weight="semibold">
            {isDrawing
              ? _('uZgo0k' /* Drawing your avatar */)
              : _('eO7owT' /* Looking at your photo */)}
          </Typography>
        </View>
        <Typography color="muted" type="body-sm">
          {_('vPBVS1' /* About ten seconds. Please stay on this page. */)}
        </Typography>
      </LiveRegion>
    </View>
  );
}
