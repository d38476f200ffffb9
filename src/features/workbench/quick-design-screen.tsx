import { useLingui } from '@lingui/react';
import { useFocusEffect, useRouter } from 'expo-router';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { EyeIcon } from 'phosphor-react-native/src/icons/Eye';
import { RocketIcon } from 'phosphor-react-native/src/icons/Rocket';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { KeyboardAvoidingView } from '@/components/ui/keyboard-avoiding-view';
import { Spinner } from '@/components/ui/spinner';
import { showError, showToast } from '@/components/ui/toast';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { getViewerId } from '@/data/session';
import { remoteUserAssetLibraryAdapter } from '@/features/creation/remote-user-asset-library';
import { UserAssetLibraryAdapterProvider } from '@/features/creation/user-asset-library';
import { freeMockupMemory } from '@/features/mockup-renderer/free-memory';
import { useProductRendersReady } from '@/features/mockup-renderer/product-renders';
import { useHeldPicture } from '@/features/pictures/use-held-picture';
import { ConfirmStep } from '@/features/product-generation/confirm-step';
import { GenerateStep } from '@/features/product-generation/generate-step';
import { getCreationRun } from '@/features/quick-design/creation-run';
import { useProductDetail } from '@/features/product/data/queries';
import { computeProductGenerationSignature } from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import {
  activeDraftName,
  defaultDraftName,
  discardEdits,
  saveDraftAs,
} from '@/features/quick-design/open-design';
import { type Side, SIDES } from '@/features/quick-design/sides';
import { useProductTemplate } from '@/features/quick-design/templates/queries';
import { usePrintCombo } from '@/features/quick-design/templates/use-print-combo';
import { isMissingError } from '@/lib/api-errors';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useScreenBackButton } from '@/navigation/screen-back-button';

import { DesignEditorStep } from './editor/design-editor-step';
import { reachesPrint } from './reaches-print';
import { SaveDraftSheet } from './save-draft-sheet';
import { useDesignGuard } from './use-design-guard';

/** The workbench, with the design that the store holds. Whoever opens it fills the store first. */
export function QuickDesignScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  useDesignGuard(() => showToast(_('sAdfA4' /* Draft saved */)));
  useEffect(() => () => void freeMockupMemory(), []);
  const [isLeaving, setLeaving] = useState(false);
  useEffect(() => {
    if (!isLeaving) return;
    // Reset only once the workbench is no longer rendered, or an empty one would be seen sliding away.
    useDesignStore.getState().reset();
    if (router.canGoBack()) router.back();
    else router.replace('/');
  }, [isLeaving, router]);
  return (
    <View className="flex-1 bg-background">
      {!isLeaving && (
        <UserAssetLibraryAdapterProvider adapter={remoteUserAssetLibraryAdapter}>
          <HeldDesign />
          <Workbench onLeave={() => setLeaving(true)} />
        </UserAssetLibraryAdapterProvider>
      )}
    </View>
  );
}

/**
 * Holds the design's pictures, also while another step shows. The canvas would come back without
 * them for a moment, and a draft that is saved then would get a cover without them.
 */
function HeldDesign() {
  const instancesBySide = useDesignStore((design) => design.instancesBySide);
  const uris = SIDES.flatMap((side) => instancesBySide[side].map(({ imageUri }) => imageUri));
  return [...new Set(uris)].map((uri) => <HeldPicture key={uri} uri={uri} />);
}

function HeldPicture({ uri }: { uri: string }): null {
  useHeldPicture(uri);
  return null;
}

/** Brings the user back from a product that was made, or from a sign-in that did not happen. */
function returnToConfirmStep(): void {
  const { currentStep, createdProductId } = useDesignStore.getState();
  if (currentStep !== 'generating' || getCreationRun()) return;
  if (createdProductId !== null || getViewerId() === null) showConfirmStep();
}

function showConfirmStep(): void {
  useDesignStore.setState({ generationStatus: 'idle', error: null });
  useDesignStore.getState().setStep('confirm');
}

function Workbench({ onLeave }: { onLeave: () => void }) {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const step = useDesignStore(({ currentStep }) => currentStep);
  const hasFailed = useDesignStore(({ generationStatus }) => generationStatus === 'error');
  const { allDesigned, surfaces } = usePrintCombo();
  const category = useDesignStore(({ selectedCategory }) => selectedCategory);
  const { data: template } = useProductTemplate(category);
  const [isAsking, setAsking] = useState(false);

  useFocusEffect(useCallback(() => returnToConfirmStep(), []));
  useEffect(() => {
    // A link can open the workbench without `openDesign`, which would have set this step.
    if (step === 'bg-removal' || step === 'editor') useDesignStore.getState().setStep('editor');
  }, [step]);

  const saveAndLeave = (name: string) => {
    const isSaved = saveDraftAs(name);
    if (isSaved) showToast(_('sAdfA4' /* Draft saved */));
    else showError(_('VCtI_4' /* Couldn't save the draft */));
    // A design that cannot be stored yet is not lost: the user stays.
    if (isSaved) onLeave();
    else setAsking(true);
  };
  const close = () => {
    if (step === 'generating' && !hasFailed) return;
    const { _hasEnteredEditor, _isDirty } = useDesignStore.getState();
    const draftName = activeDraftName();
    if (!_hasEnteredEditor || !_isDirty) onLeave();
    else if (draftName) saveAndLeave(draftName);
    else setAsking(true);
  };
  const goBack = () => {
    if (step === 'confirm') useDesignStore.getState().setStep('editor');
    else close();
  };
  useScreenBackButton(goBack);

  const showProduct = () => {
    const isPrinted = (side: Side) => reachesPrint(useDesignStore.getState(), template, side);
    if (allDesigned && surfaces.every(isPrinted)) useDesignStore.getState().setStep('confirm');
    else {
      const text = _('sqvFk7' /* Add an image to each printed side first */);
      showToast({ text, preset: 'info' });
    }
  };
  return (
    <KeyboardAvoidingView
      className="flex-1"
      enabled={step === 'confirm'}
      style={{ paddingTop: insets.top }}
    >
      {step === 'confirm' ? (
        <>
          <StepBar
            action={{
              icon: CaretLeftIcon,
              label: _('gFUE03' /* Back to the design */),
              run: goBack,
            }}
            subtitle={_('9-Lp3X' /* Review product details and mockups */)}
          />
          <ConfirmStep />
          <CreateAction />
        </>
      ) : step === 'generating' ? (
        <>
          <StepBar
            action={
              hasFailed && {
                icon: XIcon,
                label: _('6vIe3E' /* Close product workbench */),
                run: close,
              }
            }
            subtitle={
              hasFailed
                ? _('a_C-VJ' /* Couldn't create the product */)
                : _('yS8ytM' /* Please keep the app open */)
            }
          />
          <GenerateStep onBack={showConfirmStep} />
        </>
      ) : (
        <DesignEditorStep
          bottomInset={insets.bottom}
          onClose={close}
          onPreviewProduct={showProduct}
        />
      )}
      <SaveDraftSheet
        onClose={() => setAsking(false)}
        onExit={() => {
          discardEdits();
          onLeave();
        }}
        onSave={saveAndLeave}
        visible={isAsking}
      />
    </KeyboardAvoidingView>
  );
}

type StepBarProps = {
  action: false | { icon: typeof XIcon; label: string; run: () => void };
  subtitle: string;
};

function StepBar({ action, subtitle }: StepBarProps) {
  const { _ } = useLingui();
  return (
    <AppBar>
      {action ? (
        <AppBarAction accessibilityLabel={action.label} edge="leading" onPress={action.run}>
          <Icon as={action.icon} size={APP_BAR_LAYOUT.actionIconSize} />
        </AppBarAction>
      ) : (
        <View className="size-11" />
      )}
      <View className="flex-1 items-center">
        <Typography numberOfLines={1} role="heading" weight="bold">
          {_('-5Hq_A' /* Product Workbench */)}
        </Typography>
        <Typography color="muted" numberOfLines={1} type="body-xs">
          {subtitle}
        </Typography>
      </View>
      <View className="size-11" />
    </AppBar>
  );
}

/** Makes the product, or opens the one that was made from the same design. */
function CreateAction() {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const navigation = useGuardedNavigation();
  const { effectiveKey, surfaces } = usePrintCombo();
  const colors = useDesignStore(({ selectedProductColors }) => selectedProductColors);
  const productId = useDesignStore(({ createdProductId }) => createdProductId);
  const isUnchanged = useDesignStore(
    (design) =>
      design.generatedProductSignature ===
      computeProductGenerationSignature({ ...design, printComboKey: effectiveKey, surfaces }),
  );
  const isDeleted = isMissingError(useProductDetail(productId).error);
  const isReusable = productId !== null && isUnchanged && !isDeleted;
  const isReady = useProductRendersReady();
  const isRendering = colors.length > 0 && !isReusable && !isReady;

  const press = () => {
    if (isReusable && productId) {
      const params = { id: productId, color: colors[0] ?? '', surfaces: surfaces.join(',') };
      navigation.push({ pathname: '/product/mockup/[id]', params });
      return;
    }
    const { productTitle, setStep } = useDesignStore.getState();
    // So that nothing is lost if the app ends meanwhile.
    const name = productTitle.trim() || activeDraftName() || defaultDraftName();
    saveDraftAs(name, { isAutomatic: true });
    useDesignStore.setState({ generationStatus: 'idle', error: null });
    setStep('generating');
  };
  return (
    <View
      className="px-4 pt-2"
      style={{ paddingBottom: Math.max(insets.bottom, 16) }}
      testID="quick-design-bottom-action"
    >
      <Button
        disabled={colors.length === 0 || (!isReusable && !isReady)}
        onPress={press}
        size="lg"
        variant="brand"
      >
        {isRendering ? <Spinner size="sm" /> : <Icon as={isReusable ? EyeIcon : RocketIcon} />}
        <Button.Label>
          {isReusable
            ? _('sgWjqt' /* See the product */)
            : isRendering
              ? _('6l_meE' /* Generating images */)
              : productId
                ? _('hFnQ6W' /* Create it again */)
                : _('uP2ris' /* Create the product */)}
        </Button.Label>
      </Button>
    </View>
  );
}
