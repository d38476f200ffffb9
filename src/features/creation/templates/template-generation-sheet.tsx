/*
 * Lets the user adapt a template around a picture that is already chosen, and starts the
 * generation. Each request gets its own `GenerationSheet`, which loads the template, locks the
 * given picture into it and keeps the user's changes in one draft. The editor and the slot sheet
 * take turns: one has to be dismissed before the other opens, and `isLive` stops late results from
 * touching a closed sheet. Submitting passes the auth gate, then the set of sent requests, then
 * the task mutation. That set lives in the outer component, so it outlasts the sheets.
 */
import { useLingui } from '@lingui/react';
import { usePathname } from 'expo-router';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { LockSimpleIcon } from 'phosphor-react-native/src/icons/LockSimple';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { Keyboard, useWindowDimensions, View } from 'react-native';
import { Easing } from 'react-native-reanimated';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Textarea } from '@/components/ui/input';
import { LoadError } from '@/components/ui/load-error';
import { Skeleton } from '@/components/ui/skeleton';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useCreateGalleryTask } from '@/features/gallery/posts/content-mutations';
import type {
  GalleryTaskInput,
  GalleryTemplate,
  TemplateInput,
  UserAsset,
} from '@/features/gallery/schema';
import { getGalleryTaskRequestFailure } from '@/features/gallery/tasks/task-failures';
import {
  useGalleryGenerationCreditQuote,
  useGalleryTemplate,
} from '@/features/gallery/template-queries';
import { i18n } from '@/lib/i18n/i18n';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { getLogger } from '@/lib/logger';

import { pickAndCompressImage } from '../pick-image';
import { AspectRatioChips } from './aspect-ratio-chips';
import { GenerateButton, GenerateNote, useRemainingUses } from './generate-button';
import { type StoredImage, useIncomingPictures } from './incoming-pictures';
import { InlinePromptEditor } from './inline-prompt-editor';
import { addPicture } from './input-values';
import { ownValue, type TemplateInputValue } from './prompt-language';
import {
  buildLockedGalleryTemplateTaskInput,
  LONGEST_PROMPT,
  prepareGalleryTemplateGeneration,
  type PreparedTemplateGeneration,
  startingPrompt,
  type TemplateEditorState,
  validateTemplateEditor,
} from './template-editor-model';
import { TemplateGenerationSlotSheet } from './template-generation-slot-sheet';
import { TemplateImageSourceSheet } from './template-image-source-sheet';
import type { PictureSource } from './template-media-menu';
import { type PromptMode, TemplatePromptToolbar } from './template-prompt-toolbar';

/** Requests are told apart by the object: a second generation needs a new one. */
export type TemplateGenerationRequest = {
  /**
   * Selects both the template to load and the credit quote.
   */
  templateId: string;
  /** The picture that the template works with, already in the user's library. */
  source: { assetId: string; uri: string };
  /** Called once, when the server has accepted the task. */
  onCreated: (taskId: string, input: GalleryTaskInput) => void;
};

type TemplateGenerationSheetProps = {
  request: TemplateGenerationRequest | null;
  /** Must set the request to null. */
  onClose: () => void;
};

const RATIOS = ['1:1', '3:4', '4:3', '9:16', '16:9'];
const MOTION_MS = 220;
/**
 * Arrivals slow down towards the end and departures speed up. Half way through the 220 ms, at 110
 * ms, a coming sheet has covered 75% of its way and a going one 25%.
 */
const COMING = { duration: MOTION_MS, easing: Easing.out(Easing.quad) };
const GOING = { duration: MOTION_MS, easing: Easing.in(Easing.quad) };

const logger = getLogger('UI');
const showError = (text: string) => showToast({ text, preset: 'error' });

/** Starts a generation from a template for a picture that the caller holds. */
export function TemplateGenerationSheet({ request, onClose }: TemplateGenerationSheetProps) {
  // The last request stays until its sheet has left the screen.
  const [visit, setVisit] = useState({ request, number: 0 });
  // A new object raises the number, which is the key below, so draft, open slot and pictures start
  // afresh. If A has number 1 and B arrives before A has gone, B gets 2 and shares no state with
  // it. Null is not stored here, because A has to stay mounted until `onGone`.
  if (request && request !== visit.request) setVisit({ request, number: visit.number + 1 });
  // Held here and not in `GenerationSheet`, whose state is lost with each new key. A request that
  // is still being sent stays known when its sheet is unmounted.
  const sent = useSentRequests();
  if (!visit.request) return null;
  return (
    <GenerationSheet
      key={visit.number}
      isOpen={request !== null}
      onClose={onClose}
      onGone={() => setVisit({ request: null, number: visit.number })}
      request={visit.request}
      sent={sent}
    />
  );
}

type Requests = ReadonlySet<TemplateGenerationRequest>;

/** The requests for which a generation is being started, or was. None of them starts another. */
function useSentRequests() {
  const [requests, setRequests] = useState<Requests>(new Set());
  // A second tap can come before the first one has drawn anything.
  const newest = useRef(requests);
  // Writes the ref at once and the state for the next render. The set is built anew each time,
  // since React would skip the render if it were given the same object again.
  const change = (next: TemplateGenerationRequest[]) => {
    newest.current = new Set(next);
    setRequests(newest.current);
  };
  return {
    // Reads the drawn state, so `busy` changes together with a render. Decisions belong to `add`,
    // which reads the ref.
    has: (request: TemplateGenerationRequest) => requests.has(request),
    // Checks and marks in one step, and returns whether the caller may go on. Of two taps before
    // the next render, the first gets true and the second false.
    add: (request: TemplateGenerationRequest) => {
      if (newest.current.has(request)) return false;
      change([...newest.current, request]);
      return true;
    },
    // Called after a failure, so that the same request can be sent again. After a success it isn't
    // called, which keeps the button busy while the sheet closes.
    remove: (request: TemplateGenerationRequest) =>
      change([...newest.current].filter((other) => other !== request)),
  };
}

/** What the user has made of the template so far. */
type Draft = {
  /**
   * Holds slot values, aspect ratio and `promptOverride`. The override is the text of free mode
   * and is set back to an empty string in quick mode.
   */
  editor: TemplateEditorState;
  mode: PromptMode;
  /** What was written in free mode, for the way back there. */
  fullPrompt: string;
  /**
   * Where to load each picture from, by asset id. The slot values know pictures by id, so the
   * editor needs this map to draw them.
   */
  assetUrls: Record<string, string>;
};

type GenerationSheetProps = {
  request: TemplateGenerationRequest;
  isOpen: boolean;
  /**
   * Shared with the parent, so marks set here outlive this sheet.
   */
  sent: ReturnType<typeof useSentRequests>;
  onClose: () => void;
  /**
   * Comes after the sheet has left the screen, unlike `onClose`, which starts the leaving. The
   * parent unmounts everything on it.
   */
  onGone: () => void;
};

function GenerationSheet({ request, isOpen, sent, onClose, onGone }: GenerationSheetProps) {
  const { templateId, source, onCreated } = request;
  const { _ } = useLingui();
  const gate = useAuthActionGate(usePathname());
  const { data: template, isError, refetch } = useGalleryTemplate(templateId);
  const quote = useGalleryGenerationCreditQuote({ scene: 'TEMPLATE', templateId });
  const { mutateAsync: createTask } = useCreateGalleryTask();
  const pictures = useIncomingPictures(templateId);

  // Undefined until the template has loaded, and worked out again on each render. It is the
  // untouched starting point that `reset` goes back to, so user changes go into the draft and not
  // in here.
  const prepared = template && prepareGalleryTemplateGeneration(template, source.assetId);
  const [draft, setDraft] = useState<Draft | null>(null);
  // Runs once, on the first render that has a template. When the template is fetched again the
  // draft is no longer null, so what the user has changed is not overwritten.
  if (prepared && !draft) setDraft(firstDraft(prepared, source));
  // Merges into the newest draft and not the one of the current render, so two changes in a row
  // both count: `place` sets a value and then a URL this way. Before there is a draft it does
  // nothing.
  const change = (changes: (draft: Draft) => Partial<Draft>) =>
    setDraft((before) => before && { ...before, ...changes(before) });
  const changeEditor = (changes: Partial<TemplateEditorState>) =>
    change(({ editor }) => ({ editor: { ...editor, ...changes } }));

  // What ends after the sheet was closed changes nothing any more.
  const isLive = useRef(true);
  useLayoutEffect(() => {
    isLive.current = isOpen;
    return () => {
      isLive.current = false;
    };
  }, [isOpen]);
  // Looks at `isLive` when the action runs, not when it is wrapped. The steps that wait for a
  // dismissal need this, as the user may close everything in between.
  const ifLive = (action: () => void) => () => {
    if (isLive.current) action();
  };

  // Null is the moment between two sheets, when one is going and the next has not been asked for.
  // Both are hidden then, so they never stand on top of each other.
  const [shown, setShown] = useState<'editor' | 'slot' | null>('editor');
  const [activeInputId, setActiveInputId] = useState<string | null>(null);
  const [libraryInput, setLibraryInput] = useState<TemplateInput | null>(null);
  const editorSheet = useAfterDismissAction(() => setShown(null));
  const slotSheet = useAfterDismissAction(() => setShown(null));
  // The pending step of the sheet is told first. A swap between editor and slot also ends in a
  // dismissal, but `isOpen` is still true then, so only a real close reaches `onGone`.
  const afterDismissal = (sheet: typeof editorSheet) => () => {
    sheet.onDismissed();
    if (!isOpen) onGone();
  };
  // Clears the slot and the library choice before it tells the parent, so no second sheet stays
  // open.
  const close = () => {
    setActiveInputId(null);
    setLibraryInput(null);
    Keyboard.dismiss();
    onClose();
  };

  // Counts every input as locked while nothing is prepared, so a slot can't be opened or changed
  // before the locks are known.
  const isLocked = (inputId: string) => prepared?.lockedInputIds.includes(inputId) ?? true;
  // Refuses a tap while the sheets are changing, because `shown` is not 'editor' then. The input
  // is chosen before the editor goes down, so the slot sheet has its content when it comes up.
  const openSlot = (inputId: string) => {
    if (!isLive.current || shown !== 'editor' || isLocked(inputId)) return;
    Keyboard.dismiss();
    setActiveInputId(inputId);
    editorSheet.closeThen(ifLive(() => setShown('slot')));
  };
  // The active input is cleared only after the dismissal. Done earlier, the slot sheet would lose
  // its input while still on its way down.
  const leaveSlot = () =>
    slotSheet.closeThen(
      ifLive(() => {
        setActiveInputId(null);
        setShown('editor');
      }),
    );

  // Drops the text kept from free mode, because it was written for the old values. The next switch
  // to free mode then starts from the new ones. Locked inputs are refused here too, whichever
  // sheet the change comes from.
  const setValue = (inputId: string, value: TemplateInputValue) => {
    if (isLocked(inputId)) return;
    change(({ editor }) => ({
      editor: { ...editor, values: { ...editor.values, [inputId]: value } },
      fullPrompt: '',
    }));
  };
  // Takes the input when the picture is picked and the stored image when it arrives, so the result
  // goes to the slot it was meant for even if another one is open by then.
  const place =
    (input: TemplateInput) =>
    ({ assetId, url }: StoredImage) => {
      if (!isLive.current) return;
      // Here a new picture takes the place of all others.
      const value = addPicture(input, undefined, assetId);
      // `addPicture` may give no value. The slot then keeps what it had, while the URL is still
      // noted.
      if (value) setValue(input.id, value);
      change(({ assetUrls }) => ({ assetUrls: { ...assetUrls, [assetId]: url } }));
    };
  // Goes back to the editor at once and doesn't wait for the picture; the wait is only there to
  // report a failure. Placing it is the task of the `place` callback given to `pictures`. An error
  // that the auth gate recovers from gets no toast.
  const receive = async (input: TemplateInput, picture: Promise<void>) => {
    leaveSlot();
    try {
      await picture;
    } catch (error) {
      if (!isLive.current || gate.recoverAuthentication(error)) return;
      logger.warn('Failed to prepare template sheet image', { inputId: input.id, error });
      showError(_('X7fSL9' /* The picture isn't ready. Please try again. */));
    }
  };
  const pickLocalImage = async (input: TemplateInput, from: 'camera' | 'album') => {
    Keyboard.dismiss();
    try {
      const fileUri = await pickAndCompressImage(from);
      // No file means that nothing was picked, which passes without a message. The upload is not
      // awaited, so its failure is reported by `receive` and the catch below speaks of a picture
      // that can't be read.
      if (fileUri && isLive.current)
        void receive(input, pictures.upload(input.id, fileUri, place(input)));
    } catch {
      if (isLive.current) showError(_('a17rj_' /* This picture can't be read. Try another one. */));
    }
  };
  // Behind the auth gate, like submitting. Materials open the library sheet, and the other sources
  // go to the camera or the album.
  const pickImage = (input: TemplateInput, from: PictureSource) =>
    void gate.run(() => {
      if (isLocked(input.id)) return;
      if (from !== 'materials') return void pickLocalImage(input, from);
      Keyboard.dismiss();
      setLibraryInput(input);
    });
  // `libraryInput` is still the value of this render after it is set to null, so the sheet can
  // close first and the asset still finds its slot.
  const selectAsset = ({ assetId }: UserAsset) => {
    setLibraryInput(null);
    if (libraryInput)
      void receive(libraryInput, pictures.prepare(libraryInput.id, assetId, place(libraryInput)));
  };

  // `sent.add` stands last in the check, so a tap before the draft exists doesn't mark the
  // request. `onCreated` runs even if the user has closed the sheet meanwhile, since the task
  // exists by then; only the closing depends on `isLive`.
  const submit = () =>
    void gate.run(async () => {
      if (!template || !prepared || !draft || !sent.add(request)) return;
      const input = buildLockedGalleryTemplateTaskInput(template, prepared, draft.editor);
      try {
        const { taskId } = await createTask(input);
        onCreated(taskId, input);
        if (isLive.current) close();
      } catch (error) {
        // Comes before the early return, so the request can be sent again even when the failure
        // itself is not shown.
        sent.remove(request);
        if (!isLive.current || gate.recoverAuthentication(error)) return;
        const { message, recovery } = getGalleryTaskRequestFailure('create', error);
        showError(i18n._(message));
        if (recovery === 'refresh-credits') void quote.refetch();
        if (recovery === 'leave-template') close();
      }
    });

  // Leaving free mode moves the text from `promptOverride` to `fullPrompt`. "A red boat" is then
  // kept aside, the override is empty, and the slots count again. The way back hands the kept text
  // to `startingPrompt`, with the current values. If that gives nothing, the mode stays quick and
  // a toast says so.
  const toggleMode = () => {
    if (!template || !draft) return;
    const { editor, mode, fullPrompt } = draft;
    Keyboard.dismiss();
    if (mode === 'free') {
      change(() => ({
        editor: { ...editor, promptOverride: '' },
        mode: 'quick',
        fullPrompt: editor.promptOverride,
      }));
      return;
    }
    const promptOverride = startingPrompt(template, editor.values, fullPrompt);
    if (promptOverride) change(() => ({ editor: { ...editor, promptOverride }, mode: 'free' }));
    else showError(_('m8To0T' /* There is no prompt to edit yet */));
  };
  // Restores the prepared editor but stays in the current mode. In free mode the text is made anew
  // from the original values, without the kept text, or the user's own words could come back.
  // `assetUrls` is left as it is.
  const reset = () => {
    if (!template || !prepared) return;
    change(({ mode }) => {
      const { editor } = prepared;
      const text = mode === 'free' ? (startingPrompt(template, editor.values) ?? '') : '';
      return { editor: { ...editor, promptOverride: text }, fullPrompt: text };
    });
  };

  // Empty until there is a draft. That doesn't open the button, as `canSubmit` asks for the draft
  // itself.
  const errors = useInLanguage(() =>
    template && draft ? validateTemplateEditor(template, draft.editor) : {},
  );
  // A prompt of spaces alone counts as blank: "  " trims to nothing. Quick mode has no such check,
  // because its override is empty on purpose.
  const isBlank = draft?.mode === 'free' && !draft.editor.promptOverride.trim();
  // Stricter than the wording of the button: the quote must be loaded and say yes, so a quote that
  // is loading or has failed blocks submitting. Uploads have to end first, or the task would go
  // out without the new picture.
  const canSubmit =
    draft !== null &&
    !isBlank &&
    Object.keys(errors).length === 0 &&
    pictures.uploadingInputIds.length === 0 &&
    gate.status !== 'resolving' &&
    quote.data?.canAfford === true;
  return (
    <>
      <BottomSheet
        animationConfigs={shown === 'editor' && isOpen ? COMING : GOING}
        backdrop="blur"
        onClose={close}
        onDismissed={afterDismissal(editorSheet)}
        testID="template-generation-sheet"
        theme="light"
        visible={isOpen && shown === 'editor'}
      >
        <BottomSheetScrollView testID="template-generation-sheet-scroll">
          <View className="gap-4 px-panel-inset pb-4">
            <Heading template={template} />
            {template && prepared && draft ? (
              <>
                <PromptPanel
                  draft={draft}
                  onReset={reset}
                  onToggleMode={toggleMode}
                  onWrite={(promptOverride) => changeEditor({ promptOverride })}
                  template={template}
                >
                  <InlinePromptEditor
                    activeInputId={activeInputId}
                    assetUrls={draft.assetUrls}
                    errors={errors}
                    lockedInputIds={prepared.lockedInputIds}
                    onSelectInput={openSlot}
                    template={template}
                    uploadingInputIds={pictures.uploadingInputIds}
                    values={draft.editor.values}
                  />
                </PromptPanel>
                <AspectRatioChips
                  onChange={(aspectRatio) => {
                    Keyboard.dismiss();
                    changeEditor({ aspectRatio });
                  }}
                  ratios={RATIOS}
                  testID="template-generation-ratios"
                  value={draft.editor.aspectRatio}
                />
              </>
            ) : isError ? (
              <LoadError
                className="py-6"
                isOnCard
                onRetry={refetch}
                retryLabel={_('YvXpzm' /* Try again */)}
                title={_('A1_aaC' /* Failed to load template details */)}
              />
            ) : (
              <View className="gap-3 py-4">
                <Skeleton className="h-6 w-11/12" />
                <Skeleton className="h-6 w-3/4" />
                <Skeleton className="h-6 w-1/2" />
              </View>
            )}
            <Submission
              busy={sent.has(request)}
              disabled={!canSubmit}
              onPress={submit}
              quote={quote}
            />
          </View>
        </BottomSheetScrollView>
      </BottomSheet>
      {template && draft && (
        <TemplateGenerationSlotSheet
          animationConfigs={shown === 'slot' && isOpen ? COMING : GOING}
          assetUrls={draft.assetUrls}
          input={template.inputs.find(({ id }) => id === activeInputId && !isLocked(id))}
          onChange={setValue}
          onClose={leaveSlot}
          onDismissed={afterDismissal(slotSheet)}
          onPickImage={pickImage}
          template={template}
          value={ownValue(draft.editor.values, activeInputId ?? '')}
          visible={isOpen && shown === 'slot'}
        />
      )}
      <TemplateImageSourceSheet
        onClose={() => setLibraryInput(null)}
        onSelectAsset={selectAsset}
        visible={isOpen && libraryInput !== null}
      />
    </>
  );
}

/**
 * Seeds the URL map with the caller's picture, so the locked slot can be drawn without an upload.
 * For asset 'a1' the map starts with the single key 'a1'.
 */
const firstDraft = (
  { editor }: PreparedTemplateGeneration,
  { assetId, uri }: TemplateGenerationRequest['source'],
): Draft => ({ editor, mode: 'quick', fullPrompt: '', assetUrls: { [assetId]: uri } });

/**
 * Keeps the same layout with and without a template: skeletons take the place of cover and title,
 * so the content below moves little when they arrive.
 */
function Heading({ template }: { template: GalleryTemplate | undefined }) {
  const { _ } = useLingui();
  return (
    <>
      <View>
        <Typography className="text-lg" role="heading" weight="bold">
          {_('fjZIPI' /* Create from a template */)}
        </Typography>
        <Typography color="muted" type="body-sm">
          {_('SLC_Z-' /* Your picture is in already. Change the rest as you like. */)}
        </Typography>
      </View>
      <View className="flex-row items-center gap-3">
        {template ? (
          <Image
            accessible={false}
            className="size-14 rounded-md"
            imageDelivery="thumbnail"
            recyclingKey={template.id}
            source={template.cover}
          />
        ) : (
          <Skeleton className="size-14" />
        )}
        <View className="flex-1 gap-0.5">
          {template ? (
            <Typography numberOfLines={2} weight="semibold">
              {template.title}
            </Typography>
          ) : (
            <Skeleton className="h-5 w-2/3" />
          )}
          <Typography color="muted" type="body-xs">
            {_('lNAFmg' /* Template in use */)}
          </Typography>
        </View>
      </View>
    </>
  );
}

type PromptPanelProps = {
  template: GalleryTemplate;
  draft: Draft;
  onReset: () => void;
  onToggleMode: () => void;
  onWrite: (text: string) => void;
  /** What stands here in quick mode. */
  children: ReactNode;
};

/**
 * Shows the slots in quick mode and one text field in free mode, both fed from the same draft. The
 * locked picture can't be seen in the text field, so a line below says that it still applies.
 */
function PromptPanel({
  template,
  draft,
  onReset,
  onToggleMode,
  onWrite,
  children,
}: PromptPanelProps) {
  const { _ } = useLingui();
  // Limits the text field to 27% of the window, which is 216 of 800 points. It follows a rotation,
  // because the hook renders again when the window changes.
  const window = useWindowDimensions();
  const isFree = draft.mode === 'free';
  return (
    <>
      <View
        className="rounded-card-compact bg-muted-surface px-3 pb-3"
        testID="template-generation-prompt-panel"
      >
        <TemplatePromptToolbar
          hidePromptEditor={template.hidePromptEditor === true}
          mode={draft.mode}
          onReset={onReset}
          onToggleMode={onToggleMode}
        />
        {isFree ? (
          <View testID="template-generation-free-prompt">
            <Textarea
              accessibilityLabel={_('6me6xN' /* Full prompt */)}
              heightMode="content"
              maxLength={LONGEST_PROMPT}
              onChangeText={onWrite}
              style={{ maxHeight: window.height * 0.27 }}
              textAlignVertical="top"
              value={draft.editor.promptOverride}
              variant="bare"
            />
          </View>
        ) : (
          <View testID="template-generation-prompt-content">{children}</View>
        )}
      </View>
      {isFree && (
        <View className="flex-row items-center gap-1.5">
          <Icon as={LockSimpleIcon} className="text-muted-foreground" size={14} />
          <Typography color="muted" type="body-xs">
            {_('E9GOPV' /* Subject image is locked */)}
          </Typography>
        </View>
      )}
    </>
  );
}

type SubmissionProps = {
  /**
   * The whole query and not just its data, since the retry button needs `refetch` and the skeleton
   * depends on `isError`.
   */
  quote: ReturnType<typeof useGalleryGenerationCreditQuote>;
  busy: boolean;
  disabled: boolean;
  onPress: () => void;
};

function Submission({ quote, busy, disabled, onPress }: SubmissionProps) {
  const { _ } = useLingui();
  const { data, isError, refetch } = quote;
  // Zeros keep the hook running on every render before the quote is there. Neither `note` nor
  // `action` made from them is shown, as both are used only when `data` exists.
  const uses = useRemainingUses(data ?? { balance: 0, cost: 0 });
  const tooDear = _('XofeYk' /* Not enough uses left for this */);
  // Compared with false, so a missing quote shows no warning. The button is disabled in that case
  // through `disabled`.
  const isTooDear = data?.canAfford === false;
  // For screen readers; the visible label doesn't change. Busy comes first, then too few uses,
  // then the text for the loaded quote, and a plain one while there is none.
  const label = busy
    ? _('qfXFWt' /* The generation is being started */)
    : isTooDear
      ? tooDear
      : data
        ? uses.action
        : _('5uTUkL' /* Generate */);
  return (
    <View className="gap-2">
      {isError && !data && (
        <Button
          accessibilityLabel={_('8X9gc4' /* Couldn't load available uses. Retry. */)}
          className="self-center rounded-full"
          onPress={() => void refetch()}
          size="sm"
          variant="secondary"
        >
          <Icon as={ArrowClockwiseIcon} size={16} />
          <Button.Label>{_('uOYTNW' /* Check uses again */)}</Button.Label>
        </Button>
      )}
      {isTooDear && (
        <Typography align="center" className="text-xs text-on-danger-soft">
          {tooDear}
        </Typography>
      )}
      <View testID="template-generation-submit">
        <GenerateButton
          accessibilityLabel={label}
          busy={busy}
          className="w-full"
          contentTestID="template-generation-submit-content"
          disabled={disabled}
          label={_('m8O6e4' /* Generate picture */)}
          note={
            data ? (
              <GenerateNote testID="template-generation-submit-usage">{uses.note}</GenerateNote>
            ) : isError ? undefined : (
              <Skeleton
                className="mt-1 h-2 w-16 rounded-full opacity-40"
                testID="template-generation-quote-skeleton"
              />
            )
          }
          onPress={onPress}
        />
      </View>
    </View>
  );
}
