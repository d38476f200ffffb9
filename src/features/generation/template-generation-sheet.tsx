/*
 * Lets the user fill in a gallery template around a picture the caller supplies, and sends the
 * result as a task. The outer component gives each request a freshly mounted sheet and remembers
 * which requests were sent; the inner one holds the draft and what is on screen. The editor and
 * the sheet for a single input take turns, the next coming only after the other was dismissed,
 * while the library dialog opens over either. Uploads and the task can outlast the sheet, so their
 * results first check whether it is still open.
 */
import { useLingui } from '@lingui/react';
import { usePathname } from 'expo-router';
import { useRef, useState } from 'react';
import { Keyboard, View } from 'react-native';
import { Easing } from 'react-native-reanimated';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { LoadError } from '@/components/ui/load-error';
import { Skeleton } from '@/components/ui/skeleton';
import { showError } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { pickAndCompressImage } from '@/features/creation/pick-image';
import type { GalleryTaskInput } from '@/features/gallery/tasks/schema';
import { getGalleryTaskRequestFailure } from '@/features/gallery/tasks/task-failures';
import { useCreateGalleryTask } from '@/features/gallery/tasks/mutations';
import { useGalleryGenerationCreditQuote } from '@/features/gallery/tasks/queries';
import type { TemplateInput } from '@/features/gallery/templates/schema';
import { useGalleryTemplate } from '@/features/gallery/templates/queries';
import type { UserAsset } from '@/features/gallery/user-assets/schema';
import { i18n } from '@/lib/i18n/i18n';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { getLogger } from '@/lib/logger';
import { useIsMounted } from '@/lib/use-is-mounted';
import { useNewest } from '@/lib/use-newest';

import { CompactAspectRatioSelector } from './compact-aspect-ratio-selector';
import { type StoredImage, useIncomingPictures } from './incoming-pictures';
import { InlinePromptEditor } from './inline-prompt-editor';
import { hasPrompt, ownValue } from './prompt-language';
import { useGenerationDraft } from './sheet/generation-draft';
import { Heading, PromptPanel, Submission } from './sheet/generation-sheet-parts';
import { TemplateGenerationSlotSheet } from './sheet/template-generation-slot-sheet';
import {
  buildLockedGalleryTemplateTaskInput,
  validateTemplateEditor,
} from './template-editor-model';
import { TemplateImageSourceSheet } from './template-image-source-sheet';
import type { PictureSource } from './template-media-menu';
import { TemplateStructuredInputs } from './template-structured-inputs';

/** Requests are told apart by the object: a second generation needs a new one. */
export type TemplateGenerationRequest = {
  /**
   * Decides which template is loaded and priced, and which template the incoming pictures belong
   * to.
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

/**
 * The choices offered to the user. The draft may start with another ratio, since its first value
 * comes from the template.
 */
const RATIOS = ['1:1', '3:4', '4:3', '9:16', '16:9'];
const MOTION_MS = 220;
/**
 * A sheet slows down as it arrives and, with `GOING`, speeds up as it leaves; both take equally
 * long.
 */
const COMING = { duration: MOTION_MS, easing: Easing.out(Easing.quad) };
const GOING = { duration: MOTION_MS, easing: Easing.in(Easing.quad) };

const logger = getLogger('UI');

/** Starts a generation from a template for a picture that the caller holds. */
export function TemplateGenerationSheet({ request, onClose }: TemplateGenerationSheetProps) {
  // The last request stays until its sheet has left the screen.
  const [visit, setVisit] = useState({ request, number: 0 });
  // Setting state while rendering makes React render again before the children do, and the
  // condition is false by then. The number is the key of the sheet below: if request A has number
  // 0, B gets 1 and starts with an empty state instead of A's draft. A null request changes
  // nothing here, so the old sheet can still animate out.
  if (request && request !== visit.request) setVisit({ request, number: visit.number + 1 });
  // Kept above the keyed sheet, so that a request stays marked even when its sheet is mounted
  // anew.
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

/**
 * Read-only because a change has to put a new set in place; altering the old one would not cause a
 * render.
 */
type Requests = ReadonlySet<TemplateGenerationRequest>;

/** The requests for which a generation is being started, or was. None of them starts another. */
function useSentRequests() {
  const [requests, setRequests] = useState<Requests>(new Set());
  // A second tap can come before the next render.
  const newest = useRef(requests);
  // Writes the ref first, for a tap that comes before the next render, and then the state, for
  // what is drawn.
  const change = (next: TemplateGenerationRequest[]) => {
    newest.current = new Set(next);
    setRequests(newest.current);
  };
  // `has` reads the rendered state and serves the busy display, whereas `add` reads the ref and
  // serves as the lock: it returns false when the request is already in. `remove` opens the lock
  // again after a failure. Requests are compared by identity, not by content.
  return {
    has: (request: TemplateGenerationRequest) => requests.has(request),
    add: (request: TemplateGenerationRequest) => {
      if (newest.current.has(request)) return false;
      change([...newest.current, request]);
      return true;
    },
    remove: (request: TemplateGenerationRequest) =>
      change([...newest.current].filter((other) => other !== request)),
  };
}

/**
 * `isOpen` turns false while the component is still mounted; `onGone` then reports that the sheet
 * has left the screen and may be unmounted.
 */
type GenerationSheetProps = {
  request: TemplateGenerationRequest;
  isOpen: boolean;
  sent: ReturnType<typeof useSentRequests>;
  onClose: () => void;
  onGone: () => void;
};

/**
 * Lives for one visit. Closing goes in two steps: `onClose` makes the caller drop the request,
 * which hides the sheets, and the dismissal that follows calls `onGone`.
 */
function GenerationSheet({ request, isOpen, sent, onClose, onGone }: GenerationSheetProps) {
  const { templateId, source, onCreated } = request;
  const { _ } = useLingui();
  const gate = useAuthActionGate(usePathname());
  const { data: template, isError, refetch } = useGalleryTemplate(templateId);
  const quote = useGalleryGenerationCreditQuote({ scene: 'TEMPLATE', templateId });
  const { mutateAsync: createTask } = useCreateGalleryTask();
  const pictures = useIncomingPictures(templateId);

  // `prepared` holds the untouched start with the locked inputs, `draft` what the user made of it.
  // The rest, under `edit`, are the ways to change the draft.
  const { prepared, draft, isLocked, ...edit } = useGenerationDraft(template, source);

  // Null stands for the moment between two sheets, when one is leaving and the other has not come
  // yet.
  const [shown, setShown] = useState<'editor' | 'slot' | null>('editor');
  // Set before the editor leaves and cleared after the slot sheet has gone, so the slot sheet has
  // its input during both animations.
  const [activeInputId, setActiveInputId] = useState<string | null>(null);
  // The input that a library picture is meant for; the library dialog is open as long as this is
  // set.
  const [libraryInput, setLibraryInput] = useState<TemplateInput | null>(null);
  // For uploads and requests that end later: what is open at that moment.
  const now = useNewest({ isOpen, slotInputId: shown === 'slot' ? activeInputId : null });
  const isMounted = useIsMounted();
  // Asks `now()` instead of using `isOpen` directly, because a callback that waited for an upload
  // still holds the value from the render in which it began.
  const isLive = () => isMounted() && now().isOpen;
  const ifLive = (action: () => void) => () => {
    if (isLive()) action();
  };

  const editorSheet = useAfterDismissAction(() => setShown(null));
  const slotSheet = useAfterDismissAction(() => setShown(null));
  // The pending action of the sheet runs first. If the whole visit was closed meanwhile, `ifLive`
  // turns that action into nothing and `onGone` ends the visit.
  const afterDismissal = (sheet: typeof editorSheet) => () => {
    sheet.onDismissed();
    if (!isOpen) onGone();
  };
  // Leaves `shown` as it is: the visible sheet goes because `isOpen` becomes false, and its
  // dismissal then leads to `onGone`.
  const close = () => {
    setActiveInputId(null);
    setLibraryInput(null);
    Keyboard.dismiss();
    onClose();
  };

  const openSlot = (inputId: string) => {
    // Once a swap has begun `shown` is no longer `editor`, so a further tap cannot start a second
    // one. A locked input has no slot to open.
    if (!isLive() || shown !== 'editor' || isLocked(inputId)) return;
    Keyboard.dismiss();
    setActiveInputId(inputId);
    editorSheet.closeThen(ifLive(() => setShown('slot')));
  };
  const leaveSlot = () =>
    slotSheet.closeThen(
      ifLive(() => {
        setActiveInputId(null);
        setShown('editor');
      }),
    );

  // Takes the input first and gives back the callback for its picture, so a late picture still
  // reaches the input it was chosen for. After closing it is dropped.
  const place = (input: TemplateInput) => (image: StoredImage) => {
    if (isLive()) edit.placePicture(input, image);
  };
  const receive = async (input: TemplateInput, picture: Promise<void>) => {
    // Goes back to the editor without waiting for the picture, but only if the slot of this very
    // input is open; the user may have gone on to another.
    if (isLive() && now().slotInputId === input.id) leaveSlot();
    try {
      await picture;
    } catch (error) {
      // Nobody is looking at the sheet any more, so a failure is neither shown nor logged.
      if (!isLive()) return;
      logger.warn('Failed to prepare template sheet image', { inputId: input.id, error });
      showError(_('X7fSL9' /* Couldn't prepare the image. Please try again. */));
    }
  };
  const pickLocalImage = async (input: TemplateInput, from: 'camera' | 'album') => {
    Keyboard.dismiss();
    // A failed pick shows its message here and yields undefined, which the check below treats like
    // having no file.
    const fileUri = await pickAndCompressImage(from).catch(() => {
      if (isLive()) showError(_('a17rj_' /* Couldn't read this image. Try another one. */));
    });
    // Checked again because the sheet may have been closed while the camera or album was open.
    if (fileUri && isLive()) void receive(input, pictures.upload(input.id, fileUri, place(input)));
  };
  const pickImage = (input: TemplateInput, from: PictureSource) =>
    void gate.run(() => {
      // Checked inside the gate, so it holds at the moment when the action finally runs.
      if (isLocked(input.id)) return;
      if (from !== 'materials') return void pickLocalImage(input, from);
      Keyboard.dismiss();
      setLibraryInput(input);
    });
  // Clearing the state closes the dialog, but `libraryInput` in this closure keeps its value until
  // the next render, so the lines below can still use it.
  const selectAsset = ({ assetId }: UserAsset) => {
    setLibraryInput(null);
    if (libraryInput)
      void receive(libraryInput, pictures.prepare(libraryInput.id, assetId, place(libraryInput)));
  };

  // The failure itself says what helps: a stale price is fetched again, and a template that cannot
  // be used any more closes the sheet.
  const presentFailure = (error: unknown) => {
    if (!isLive()) return;
    const { message, recovery } = getGalleryTaskRequestFailure('create', error);
    showError(i18n._(message));
    if (recovery === 'refresh-credits') void quote.refetch();
    if (recovery === 'leave-template') close();
  };
  const submit = () =>
    void gate.run(() => {
      // `sent.add` has to come last, since it marks the request: standing earlier, it would block
      // a request for which nothing was sent.
      if (!template || !prepared || !draft || !sent.add(request)) return;
      // Puts the locked values back from `prepared`, whatever the draft holds for them.
      const input = buildLockedGalleryTemplateTaskInput(template, prepared, draft.editor);
      // The caller hears of its task also after the sheet was closed.
      createTask(input).then(
        ({ taskId }) => {
          onCreated(taskId, input);
          if (isLive()) close();
        },
        (error: unknown) => {
          // Makes another attempt possible. As the second argument of `then`, this handler is not
          // called for an error thrown in `onCreated`, so an accepted task is not released for a
          // second sending. After success the mark stays.
          sent.remove(request);
          presentFailure(error);
        },
      );
    });
  const toggleMode = () => {
    Keyboard.dismiss();
    // A false result means that there is no text to begin the free mode with.
    if (!edit.toggleMode()) showError(_('m8To0T' /* No prompt to edit yet */));
  };

  const errors = useInLanguage(() =>
    template && draft ? validateTemplateEditor(template, draft.editor) : {},
  );
  // Validation accepts an empty whole prompt, because the inputs then make it. In free mode the
  // user sees just the empty text, so it has to be caught here.
  const isBlank = draft?.mode === 'free' && !draft.editor.promptOverride.trim();
  // A quote that is still loading or has failed blocks sending too, as only an explicit
  // `canAfford` of true will do. Pictures still uploading are waited for, since the draft does not
  // hold them yet.
  const canSubmit =
    draft !== null &&
    !isBlank &&
    Object.keys(errors).length === 0 &&
    pictures.uploadingInputIds.length === 0 &&
    gate.status !== 'resolving' &&
    quote.data?.canAfford === true;
  // The inputs that the user may change; before the template has loaded there are none.
  const openInputs = template?.inputs.filter(({ id }) => !isLocked(id)) ?? [];
  // A template with a prompt shows its panel even if each of its inputs is locked, because the
  // text itself can be rewritten.
  const hasSomethingToFill = openInputs.length > 0 || (template && hasPrompt(template));
  const filled = {
    assetUrls: draft?.assetUrls,
    errors,
    uploadingInputIds: pictures.uploadingInputIds,
    values: draft?.editor.values ?? {},
  };
  return (
    <>
      <BottomSheet
        accessibilityLabel={_('fjZIPI' /* Create from a template */)}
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
                {hasSomethingToFill && (
                  <PromptPanel
                    draft={draft}
                    onReset={edit.reset}
                    onToggleMode={toggleMode}
                    onWrite={(promptOverride) => edit.change({ promptOverride })}
                    template={template}
                  >
                    {hasPrompt(template) ? (
                      <InlinePromptEditor
                        activeInputId={activeInputId}
                        lockedInputIds={prepared.lockedInputIds}
                        onSelectInput={openSlot}
                        template={template}
                        {...filled}
                      />
                    ) : (
                      <TemplateStructuredInputs
                        inputs={openInputs}
                        onChange={edit.setValue}
                        onPickImageSource={(inputId, from) => {
                          // The structured inputs report only an id, while picking needs the input
                          // itself.
                          const input = template.inputs.find(({ id }) => id === inputId);
                          if (input) pickImage(input, from);
                        }}
                        {...filled}
                      />
                    )}
                  </PromptPanel>
                )}
                <CompactAspectRatioSelector
                  onChange={(aspectRatio) => {
                    Keyboard.dismiss();
                    edit.change({ aspectRatio });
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
          onChange={edit.setValue}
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
