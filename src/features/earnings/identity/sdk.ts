import { LIGHT_COMMERCE_COLORS } from '@/components/ui/tokens';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { kyc, type KycPageConfig } from '@/platform/kyc';

const logger = getLogger('KYC');

let isInstalled = false;

/** Prepares the SDK once in the life of the app. A failure shows in the next call of the SDK. */
export function ensureKycSdk(): void {
  if (isInstalled) return;
  try {
    kyc.install(false);
    isInstalled = true;
    logger.info('KYC SDK installed');
  } catch (error) {
    logger.error('KYC SDK install failed', error);
  }
}

export async function getKycMetaInfo(): Promise<string> {
  ensureKycSdk();
  return kyc.getMetaInfo();
}

const {
  surface,
  surfaceTransparentArgb,
  textPrimary,
  textSecondary,
  borderSubtle,
  controlDisabled,
  brand,
  brandSoftArgb,
  onBrand,
} = LIGHT_COMMERCE_COLORS;

/** @later */
export const KYC_BRAND_COLOR = brand;

/** The pages of the check look like our light screens. */
export const getKycUIConfig = (): KycPageConfig => ({
  guideConfig: {
    loadingPageColor: surfaceTransparentArgb,
    titleColor: textPrimary,
    agrtSelBgColor: brand,
    agrtColor: brand,
    startBtnColor: onBrand,
    startBtnBgColor: brand,
    startBtnDisBgColor: controlDisabled,
    startBtnDisColor: textSecondary,
    exitBtnColor: textPrimary,
    exitBtnBgColor: surface,
    dialogExitConfirmColor: brand,
    dialogPermissionFailedConfirmColor: brand,
    dialogNetworkFailedConfirmColor: brand,
    dialogSupportFailedConfirmColor: brand,
  },
  faceConfig: {
    faceBgColor: surface,
    faceTitleColor: textPrimary,
    faceProgressStartColor: borderSubtle,
    faceProgressEndColor: brand,
    circleTxtColor: surface,
    dialogExitConfirmColor: brand,
    dialogTimeOutConfirmColor: brand,
    dialogNetworkFailedConfirmColor: brand,
    dialogTooManyRetriesConfirmColor: brand,
    dialogInterruptConfirmColor: brand,
  },
  docConfig: {
    infoPageBgColor: surface,
    stageLineSelectedColor: brand,
    stageSelectedTxtColor: textPrimary,
    stageDefaultTxtColor: textSecondary,
    takeRequestColor: brand,
    infoNoticeTxtColor: brand,
    infoNoticeBgColor: brandSoftArgb,
    nextBgColor: brand,
    nextTxtColor: onBrand,
    nextDisableBgColor: controlDisabled,
    nextDisableTxtColor: textSecondary,
    dialogIdentifyFailConfirmColor: brand,
    dialogNetworkErrConfirmColor: brand,
    dialogExitConfirmColor: brand,
    dialogFailTooManyConfirmColor: brand,
  },
});

/** Made anew for each check, in the language of the moment. */
export function getKycTextConfig(): KycPageConfig {
  const liveness = i18n._('OGb3vD' /* Face check */);
  return {
    guideConfig: {
      titleText: i18n._('Ugk03K' /* Identity verification */),
      agrtBotTipsText: i18n._('QFrYZw' /* By starting, you agree that we check your identity */),
      startBtnText: i18n._('-a94a9' /* Start verification */),
      exitBtnText: i18n._('RbnfGd' /* Leave */),
    },
    faceConfig: {
      verifyNotice: i18n._('gLdKR4' /* Face your phone and keep your face visible */),
    },
    docConfig: {
      stageFrontTips: i18n._('yIKtZz' /* Front side */),
      stageBackTips: i18n._('gAlhZW' /* Back side */),
      stageLivenessTips: liveness,
      takeFrontTips: i18n._('MFRFIc' /* Take a photo of the side with your portrait */),
      takeBackTips: i18n._('qMAJ-n' /* Take a photo of the side with the emblem */),
      certNameTitle: i18n._('3defIA' /* Name */),
      certNoTitle: i18n._('EbimD_' /* ID number */),
      nextTxt: i18n._('4uRyNg' /* Next */),
      confirmTxt: i18n._('78kEdU' /* Confirm your details are correct */),
      livenessTips: liveness,
      livenessMsg: i18n._('81GFcr' /* Face the camera in good lighting to complete … */),
    },
  };
}
