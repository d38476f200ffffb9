import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { SmileyStickerIcon } from 'phosphor-react-native/src/icons/SmileySticker';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { type ReactNode, useRef, useState } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { PillAction } from '@/components/ui/pill-action';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { TitleBar } from '@/components/ui/title-bar';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { beginCreation } from '@/features/creation/begin-creation';
import { apiErrorMessage, isApiErrorCode } from '@/lib/api-errors';
import { useOneRun } from '@/lib/one-run';
import { useRestartHold } from '@/lib/restart-hold';
import { useGoBack } from '@/navigation/go-back';
import { useOnceOpen } from '@/navigation/once-open';
import { returnPathWith } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';
import { useScreenBackButton } from '@/navigation/screen-back-button';

import { useMemeSeries } from '../queries';
import type { MemeGenerateResult, MemeSeries } from '../schema';
import { CandidateStrip } from './candidate-strip';
import { useCandidates } from './candidates';
import { absoluteCanvasUrl } from './canvas-address';
import type { CanvasStatus } from './canvas-exchange';
import { type CanvasSlot, USUAL_LENGTH } from './canvas-messages';
import { Checkerboard } from './checkerboard';
import { GenerateSheet } from './generate-sheet';
import type { Answers } from './input-answers';
import { MemeCanvas, type MemeCanvasHandle } from './meme-canvas';
import { SlotEditSheet } from './slot-edit-sheet';
import { StickerResult } from './sticker-result';
import {
  type MemeDraft,
  pickInitialTemplate,
  templateDefaultValues,
  withCandidate,
  withTemplate,
} from './template-rules';
import { TemplateStrip } from './template-strip';

const LARGEST_CANVAS = 600;
const CANVAS_MARGIN = 40;

/** Puts words into a template, and makes a picture of it. */
export function MakerScreen() {
  const { _ } = useLingui();
  const { seriesKey, templateId, caseId } = useRouteParams();
  const insets = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const canvasSize = Math.min(width - CANVAS_MARGIN, LARGEST_CANVAS);
  const goBack = useGoBack();

  const { data, isPending, refetch } = useMemeSeries(seriesKey);
  // Signing in empties the cache, and must not take away what is being written.
  const [series, setSeries] = useState(data);
  if (data && data !== series) setSeries(data);
  const [isOpen, setIsOpen] = useState(false);
  useOnceOpen(() => setIsOpen(true));

  const [draft, setDraft] = useState<MemeDraft | null>(null);
  const [untouched, setUntouched] = useState(draft);
  if (!draft && series) {
    const first = firstDraft(series, templateId, caseId);
    if (first) {
      setDraft(first);
      setUntouched(first);
    }
  }
  // What somebody has written would be gone after a restart.
  useRestartHold(draft !== untouched);

  const [picture, setPicture] = useState<string | null>(null);
  const [isResult, setIsResult] = useState(false);
  const showsResult = isResult && picture !== null;
  const edit = () => setIsResult(false);
  useScreenBackButton(edit, showsResult);

  const hasTemplates = Boolean(series?.templates?.length);
  const path = returnPathWith('/meme/maker', { seriesKey: seriesKey ?? '', templateId, caseId });

  const content = () => {
    if ((isPending && !series && seriesKey) || !isOpen) {
      return <MakerSkeleton canvasSize={canvasSize} />;
    }
    if (!series || !hasTemplates) {
      return (
        <EmptyState icon={SmileyStickerIcon} title={_('SqQBRB' /* No templates available */)}>
          <PillAction onPress={() => void refetch()}>{_('YvXpzm' /* Try again */)}</PillAction>
        </EmptyState>
      );
    }
    if (!draft) return <MakerSkeleton canvasSize={canvasSize} />;
    return (
      <Editor
        canvasSize={canvasSize}
        draft={draft}
        onChange={(change) => setDraft((now) => now && change(now))}
        onExported={(uri) => {
          setPicture(uri);
          setIsResult(true);
        }}
        path={path}
        result={showsResult ? picture : null}
        series={series}
      />
    );
  };
  return (
    <View
      className="flex-1 bg-background"
      style={{ paddingTop: insets.top, paddingBottom: Math.max(insets.bottom, 12) }}
    >
      <TitleBar onBack={showsResult ? edit : goBack} title={series?.title ?? ''} />
      {content()}
    </View>
  );
}

function firstDraft(
  { templates, goodCases }: MemeSeries,
  templateId: string | undefined,
  caseId: string | undefined,
): MemeDraft | null {
  const example = goodCases.find(({ id }) => id === caseId);
  const template = pickInitialTemplate(templates ?? [], templateId, example?.slotValues);
  if (!template) return null;
  const values = { ...templateDefaultValues(template), ...example?.slotValues };
  return { template, values, candidateId: null };
}

type EditorProps = {
  series: MemeSeries;
  draft: MemeDraft;
  onChange: (change: (draft: MemeDraft) => MemeDraft) => void;
  canvasSize: number;
  /** Where to come back to after signing in. */
  path: string;
  /** The finished picture, while it takes the place of the canvas. */
  result: string | null;
  onExported: (uri: string) => void;
};

/** Stays mounted behind the result, because the generated texts live here. */
function Editor({ series, draft, onChange, canvasSize, path, result, onExported }: EditorProps) {
  const { _ } = useLingui();
  const templates = series.templates ?? [];
  const { template, values, candidateId } = draft;
  const canvas = useRef<MemeCanvasHandle>(null);
  const [canvasStatus, setCanvasStatus] = useState<CanvasStatus>('loading');
  const [slots, setSlots] = useState<CanvasSlot[]>([]);
  const [editedSlot, setEditedSlot] = useState<CanvasSlot | null>(null);
  const [isAsking, setIsAsking] = useState(false);

  const schema = series.interaction === 'form' ? series.inputSchema : null;
  const supportsExclude = series.inputSchema?.supportsExclude === true;
  const gate = useAuthActionGate(path);
  const ideas = useIdeas({ series, supportsExclude, gate, onChange });

  const tapSlot = (key: string, value: string) =>
    setEditedSlot(
      slots.find((slot) => slot.key === key) ?? {
        key,
        label: key,
        value,
        maxLen: USUAL_LENGTH,
        required: false,
      },
    );
  const print = () => {
    if (result) beginCreation({ intent: 'customize-product', source: { uri: result } });
  };

  return (
    <>
      {result ? (
        <Stage className="pb-10">
          <StickerResult onPrint={print} size={canvasSize} uri={result} />
        </Stage>
      ) : (
        <>
          <Stage className="gap-3">
            <View
              className="overflow-hidden rounded-card"
              style={{ width: canvasSize, height: canvasSize }}
            >
              <Checkerboard height={canvasSize} width={canvasSize} />
              <MemeCanvas
                ref={canvas}
                canvasUrl={absoluteCanvasUrl(template.canvasUrl)}
                onExported={onExported}
                onSlotsReady={setSlots}
                onSlotTapped={tapSlot}
                onStatusChange={setCanvasStatus}
                slotValues={values}
              />
            </View>
            <Typography color="muted" numberOfLines={1} type="body-xs">
              {_('rxxaOu' /* Tap the words to change them */)}
            </Typography>
          </Stage>
          <View className="gap-3 pt-3">
            <CandidateStrip
              candidates={ideas.candidates}
              onRefresh={ideas.handleRefresh}
              onSelect={ideas.select}
              refreshing={ideas.isPending}
              selectedId={candidateId}
              supportsExclude={supportsExclude}
            />
            <TemplateStrip
              activeId={template.id}
              onSelect={(chosen) => onChange((now) => withTemplate(now, chosen))}
              slotValues={values}
              templates={templates}
            />
            <View className="flex-row flex-wrap gap-3 px-page-gutter">
              {schema && (
                <Button
                  className="min-h-13 grow"
                  onPress={() => gate.run(() => setIsAsking(true))}
                  variant="secondary"
                >
                  <Icon as={SparkleIcon} weight="fill" />
                  <Button.Label>{_('7yYgvg' /* Help me meme */)}</Button.Label>
                </Button>
              )}
              <Button
                className="min-h-13 grow"
                disabled={canvasStatus !== 'ready' && canvasStatus !== 'exporting'}
                onPress={() => canvas.current?.exportImage()}
                pending={canvasStatus === 'exporting'}
                variant="primary"
              >
                <Icon as={CheckIcon} weight="bold" />
                <Button.Label>{_('NJJ1dJ' /* Done */)}</Button.Label>
              </Button>
            </View>
          </View>
        </>
      )}
      <SlotEditSheet
        currentValue={
          editedSlot && Object.hasOwn(values, editedSlot.key) ? values[editedSlot.key] : undefined
        }
        onClose={() => setEditedSlot(null)}
        onConfirm={(key, text) =>
          onChange((now) => ({ ...now, values: { ...now.values, [key]: text } }))
        }
        slot={editedSlot}
      />
      {schema && (
        <GenerateSheet
          isPending={ideas.isPending}
          onClose={() => setIsAsking(false)}
          onSubmit={ideas.handleGenerate}
          schema={schema}
          visible={isAsking}
        />
      )}
    </>
  );
}

/** Room for the picture, which a low window or large letters make too small for it. */
const Stage = ({ className, children }: { className: string; children: ReactNode }) => (
  <ScrollView
    className="flex-1"
    contentContainerClassName={`grow items-center justify-center ${className}`}
    showsVerticalScrollIndicator={false}
  >
    {children}
  </ScrollView>
);

type IdeasOptions = {
  series: MemeSeries;
  supportsExclude: boolean;
  gate: ReturnType<typeof useAuthActionGate>;
  onChange: EditorProps['onChange'];
};

/** The generated texts, and how they get into the meme. */
function useIdeas({ series, supportsExclude, gate, onChange }: IdeasOptions) {
  const { _ } = useLingui();
  const { candidates, generate, refresh, isPending } = useCandidates(series.key, supportsExclude);

  const select = (candidate: MemeGenerateResult['candidates'][number]) =>
    onChange((now) => withCandidate(now, candidate, series.templates ?? []));

  const show = (answer: MemeGenerateResult | null) => {
    if (answer?.message) showToast({ text: answer.message, preset: 'info' });
    const first = answer?.candidates[0];
    if (first) select(first);
    else onChange((now) => ({ ...now, candidateId: null }));
    return true;
  };
  const run = useOneRun((ask: () => Promise<MemeGenerateResult | null>) =>
    ask().then(show, (error: unknown) => {
      const text = isApiErrorCode(error, 'LLM_FAILED')
        ? _('IFTjHJ' /* No joke came to mind. Please try again. */)
        : apiErrorMessage(error, _('_dOWxx' /* That didn't work. Please try again. */));
      showError(text);
      return false;
    }),
  );

  return {
    candidates,
    isPending,
    select,
    async handleGenerate(inputs: Answers, random: boolean): Promise<boolean> {
      if (!gate.run() || isPending) return false;
      return (await run(() => generate(inputs, random))) ?? false;
    },
    handleRefresh: () => {
      if (!isPending) void run(refresh);
    },
  };
}

function MakerSkeleton({ canvasSize }: { canvasSize: number }) {
  return (
    <SkeletonPulseGroup className="flex-1" testID="meme-maker-skeleton">
      <View className="flex-1 items-center justify-center gap-3">
        <Skeleton className="rounded-card" style={{ width: canvasSize, height: canvasSize }} />
        <Skeleton className="h-4 w-40" />
      </View>
      <View className="gap-3 px-page-gutter pt-3">
        <View className="flex-row gap-2">
          {[0, 1, 2, 3].map((tile) => (
            <Skeleton key={tile} className="size-15 rounded-card-tight" />
          ))}
        </View>
        <Skeleton className="h-13 rounded-control" />
      </View>
    </SkeletonPulseGroup>
  );
}
