import { useLingui } from '@lingui/react';
import { ImageSquareIcon } from 'phosphor-react-native/src/icons/ImageSquare';
import { MagicWandIcon } from 'phosphor-react-native/src/icons/MagicWand';
import { QuestionIcon } from 'phosphor-react-native/src/icons/Question';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, ScrollView, type TextInput, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBarAction } from '@/components/ui/app-bar';
import { cn } from '@/components/ui/class-names';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { TitleBar } from '@/components/ui/title-bar';
import { showError } from '@/components/ui/toast';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useUntilAnswered } from '@/data/until-answered';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useGalleryTemplate } from '@/features/gallery/templates/queries';
import { useGalleryWork } from '@/features/gallery/works/queries';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { useRestartHold } from '@/lib/restart-hold';
import { useKept } from '@/data/use-kept';
import { useGoBack } from '@/navigation/go-back';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { useGenerationSessionStore } from '../generation-session-store';
import { InlinePromptEditor } from '../inline-prompt-editor';
import { inputSupportsImage } from '../input-values';
import { hasPrompt } from '../prompt-language';
import {
  LONGEST_PROMPT,
  resolveTemplateForSourceWork,
  startingPrompt,
  validateTemplateEditor,
} from '../template-editor-model';
import { TemplateImageSourceSheet } from '../template-image-source-sheet';
import { type PromptMode, TemplatePromptToolbar } from '../template-prompt-toolbar';
import { TemplateStructuredInputs } from '../template-structured-inputs';
import { FullPromptField, useRefocus } from './full-prompt-field';
import { useKeyboardWorkspace } from './keyboard-workspace';
import {
  type EditorOpening,
  type EditorVisit,
  fillEditor,
  isPromptEditorHidden,
  useEditorOpening,
} from './open-editor';
import { useOwnEditor } from './own-editor';
import { TemplateActionArea } from './template-action-area';
import { TemplateCandidateSheet } from './template-candidate-sheet';
import { promptContentHeight, TemplateEditorSkeleton } from './template-editor-skeleton';
import { useTemplateEditorStore } from './template-editor-store';
import { TemplateHelpDialog } from './template-help-dialog';
import { TemplateOutputPanel } from './template-output-panel';
import { TemplateReferenceHeader } from './template-reference-header';
import { useTemplateGeneration, useTemplateQuote } from './use-template-generation';
import { useTemplatePictures } from './use-template-pictures';

const RESULT_ACTIONS = ['edit-prompt', 'continue'] as const;

type TemplateEditorScreenProps = { initialMode?: PromptMode };

/** From a template to a picture of one's own: fills the template in and starts the generation. */
export function TemplateEditorScreen({ initialMode = 'quick' }: TemplateEditorScreenProps) {
  const params = useRouteParams();
  const { id = '', assetId, preparedInputId, sourceImageUrl, taskId = '' } = params;
  const resultAction = RESULT_ACTIONS.find((action) => action === params.resultAction);
  const sent = useGenerationSessionStore(({ taskInputs }) => taskInputs.get(taskId));
  const restored = resultAction && sent?.templateId === id ? sent : undefined;
  const sourceWorkId = params.sourceWorkId || restored?.sourceWorkId;
  const initialPrompt = params.initialPrompt?.trim() || undefined;
  const gate = useAuthActionGate(
    initialMode === 'free'
      ? returnPath('/gallery/template', id, 'free-edit')
      : returnPath('/gallery/template', id),
  );
  const quote = useTemplateQuote(id, sourceWorkId, gate);
  const latestTemplate = useKept(useUntilAnswered(useGalleryTemplate(id)).data);
  const { data, isLoading } = useGalleryWork(sourceWorkId);
  const work = useKept(data);
  const template = resolveTemplateForSourceWork(latestTemplate, work);
  // The inputs of a work that is made again are its own.
  if (template?.id !== id || (isLoading && !work)) return <TemplateEditorSkeleton />;

  const reasons = { assetId, preparedInputId, sourceImageUrl, sourceWorkId, resultAction };
  const visit = { ...reasons, initialMode, initialPrompt };
  return (
    <OpenedEditor
      key={JSON.stringify([id, restored && taskId, ...Object.values(visit)])}
      gate={gate}
      quote={quote}
      restored={restored}
      template={template}
      {...visit}
    />
  );
}

type OpenedEditorProps = EditorVisit & {
  gate: ReturnType<typeof useAuthActionGate>;
  quote: ReturnType<typeof useTemplateQuote>;
};

/** The store still holds what the last visit left, until the first effect has filled it anew. */
function OpenedEditor(props: OpenedEditorProps) {
  const opening = useEditorOpening(props);
  return opening ? <TemplateEditor opening={opening} {...props} /> : <TemplateEditorSkeleton />;
}

type TemplateEditorProps = OpenedEditorProps & { opening: EditorOpening };

function TemplateEditor(props: TemplateEditorProps) {
  const { opening, gate, quote, template, sourceWorkId } = props;
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const goBack = useGoBack();
  const keyboard = useKeyboardWorkspace();
  const { editor, whenOwn } = useOwnEditor(template.id);
  const { values, aspectRatio, promptOverride, useReference, selectedInputId, assetUrls } = editor;
  const { setValue, selectInput, setAspectRatio, setPromptOverride, setUseReference } = editor;

  const [valuesAtFirst] = useState(values);
  useRestartHold(values !== valuesAtFirst || promptOverride !== '');

  const [mode, setMode] = useState(opening.mode);
  const isFree = mode === 'free';
  /** What was written in free mode, for the way back there. */
  const fullPrompt = useRef(opening.fullPrompt);
  const field = useRef<TextInput>(null);
  const refocus = useRefocus(field);
  const [isHelpOpen, setHelpOpen] = useState(false);
  const content = useRef<ScrollView>(null);

  const pictures = useTemplatePictures({ template, gate, whenOwn, refocus });
  const generation = useTemplateGeneration({ template, sourceWorkId, quote, gate });

  const hasInlinePrompt = hasPrompt(template);
  const isSkill = template.kind === 'SKILL';
  const takesPictures = template.inputs.some(inputSupportsImage);
  const isChoosing = hasInlinePrompt && !isFree && selectedInputId !== null;
  const errors = useInLanguage(() => validateTemplateEditor(template, editor));
  // The field stops at this length, but a link or the template can bring a longer text.
  const isTooLong = isFree && promptOverride.length > LONGEST_PROMPT;
  const isIncomplete = isFree
    ? !promptOverride.trim() || isTooLong
    : Object.keys(errors).length > 0;

  const write = (text: string) => {
    fullPrompt.current = text;
    setPromptOverride(text);
  };

  // Only somebody who has just asked to write gets the keyboard with it.
  const isFocusDue = useRef(false);
  const focusWhenDue = useEffectEvent(() => {
    if (isFocusDue.current) refocus();
    isFocusDue.current = false;
  });
  useEffect(() => focusWhenDue(), [mode]);

  const enterFreeMode = () => {
    const text = startingPrompt(template, values, fullPrompt.current);
    if (!text) {
      showError(_('m8To0T' /* No prompt to edit yet */));
      return;
    }
    selectInput(null);
    write(text);
    isFocusDue.current = true;
    setMode('free');
  };
  const enterQuickMode = () => {
    fullPrompt.current = promptOverride;
    setPromptOverride('');
    selectInput(null);
    setMode('quick');
    Keyboard.dismiss();
  };
  const resetPrompt = () => {
    fillEditor({ ...props, restored: undefined });
    const fresh = useTemplateEditorStore.getState().values;
    fullPrompt.current = isFree ? (startingPrompt(template, fresh) ?? '') : '';
    setPromptOverride(fullPrompt.current);
    refocus();
  };

  const hint = isTooLong
    ? errors.promptOverride
    : isFree
      ? _('MYXzlv' /* The image follows this text */)
      : takesPictures
        ? _('QuBN0P' /* Make the words and images your own */)
        : _('KMX9Ny' /* A few words make it yours */);
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: insets.top }}>
      <View
        aria-hidden={isChoosing}
        className="flex-1"
        collapsable={false}
        importantForAccessibility={isChoosing ? 'no-hide-descendants' : 'auto'}
      >
        <TitleBar
          onBack={goBack}
          testID="template-editor-top-bar"
          title={_('fjZIPI' /* Create from a template */)}
          trailing={
            hasInlinePrompt && (
              <AppBarAction
                accessibilityLabel={_('1-onfE' /* Template editing help */)}
                edge="trailing"
                onPress={() => {
                  Keyboard.dismiss();
                  setHelpOpen(true);
                }}
              >
                <Icon as={QuestionIcon} size={APP_BAR_LAYOUT.actionIconSize} />
              </AppBarAction>
            )
          }
        />
        <Animated.View
          style={[{ flex: 1 }, keyboard.workspaceStyle]}
          testID="template-editor-keyboard-offset"
        >
          <View className="flex-1" testID="template-editor-workspace">
            <ScrollView
              ref={content}
              className="flex-1"
              contentContainerClassName="grow"
              keyboardDismissMode="on-drag"
              keyboardShouldPersistTaps="handled"
              showsVerticalScrollIndicator={false}
              testID="template-editor-content"
            >
              <TemplateReferenceHeader template={template} />
              <View className="grow gap-4 bg-surface-grouped px-page-gutter pt-2 pb-4">
                <Panel className="p-0 px-panel-inset pb-3" testID="template-editor-prompt-panel">
                  <TemplatePromptToolbar
                    hasPromptTemplate={hasInlinePrompt}
                    hidePromptEditor={isPromptEditorHidden(template)}
                    mode={mode}
                    onReset={resetPrompt}
                    onToggleMode={isFree ? enterQuickMode : enterFreeMode}
                  />
                  <View
                    className="pt-1 pb-3"
                    style={{ minHeight: promptContentHeight(window.height) }}
                    testID="template-editor-prompt-content"
                  >
                    {isFree ? (
                      <FullPromptField field={field} onChange={write} value={promptOverride} />
                    ) : hasInlinePrompt ? (
                      <InlinePromptEditor
                        activeInputId={selectedInputId}
                        assetUrls={assetUrls}
                        errors={errors}
                        onSelectInput={selectInput}
                        template={template}
                        uploadingInputIds={pictures.uploadingInputIds}
                        values={values}
                      />
                    ) : (
                      <TemplateStructuredInputs
                        assetUrls={assetUrls}
                        errors={errors}
                        inputs={template.inputs}
                        onChange={setValue}
                        onPickImageSource={pictures.pick}
                        uploadingInputIds={pictures.uploadingInputIds}
                        values={values}
                      />
                    )}
                  </View>
                  <View className="flex-row items-center gap-1.5">
                    <Icon
                      as={takesPictures ? ImageSquareIcon : MagicWandIcon}
                      className="text-muted-foreground"
                      size={14}
                    />
                    <Typography
                      className={cn('flex-1 text-xs', isTooLong && 'text-on-danger-soft')}
                      color="muted"
                    >
                      {hint}
                    </Typography>
                    {isFree && (
                      <Typography className="text-xs tabular-nums" color="muted">
                        {`${promptOverride.length}/${LONGEST_PROMPT}`}
                      </Typography>
                    )}
                  </View>
                </Panel>
                {!isSkill && !(isFree && keyboard.visible) && (
                  <TemplateOutputPanel
                    onChange={setAspectRatio}
                    onReferenceChange={setUseReference}
                    showReferenceSwitch={
                      Boolean(sourceWorkId) && template.hidePromptEditor === true
                    }
                    useReference={useReference}
                    value={aspectRatio}
                  />
                )}
              </View>
            </ScrollView>
            <DoubleTapShield>
              <TemplateActionArea
                aspectRatio={aspectRatio}
                generation={{
                  ...generation.bar,
                  disabled:
                    generation.isUnavailable ||
                    pictures.uploadingInputIds.length > 0 ||
                    isIncomplete,
                }}
                isSkill={isSkill}
                keyboardVisible={keyboard.visible}
                mode={mode}
                onAspectRatioChange={setAspectRatio}
                onReveal={() => content.current?.scrollToEnd({ animated: true })}
              />
            </DoubleTapShield>
          </View>
        </Animated.View>
      </View>
      <TemplateCandidateSheet
        activeInputId={selectedInputId}
        assetUrls={assetUrls}
        keyboardInset={keyboard.animatedInset}
        onChange={setValue}
        onClose={() => selectInput(null)}
        onPickImageSource={pictures.pick}
        template={template}
        uploading={pictures.uploadingInputIds.length > 0}
        values={values}
        visible={isChoosing}
      />
      <TemplateImageSourceSheet
        onClose={pictures.closeLibrary}
        onSelectAsset={pictures.selectAsset}
        visible={pictures.isLibraryOpen}
      />
      <TemplateHelpDialog onOpenChange={setHelpOpen} open={isHelpOpen} />
    </View>
  );
}
