import { LIGHT_COMMERCE_COLORS } from '@/components/ui/tokens';
import { SITE_ORIGIN } from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';
import type { PhoneAuthPageConfig } from '@/platform/phone-auth';

const { surface, textPrimary, textSecondary, brand, onBrand } = LIGHT_COMMERCE_COLORS;

/**
 * The look of the carrier's page, by the SDK's own names. Pictures are resources of the native
 * app; fields that end in "OffsetYB" are distances from the bottom of the page.
 */
export function getAuthPageConfig(showSwitchButton: boolean): PhoneAuthPageConfig {
  const consentLeadIn = i18n._('auIwca' /* I have read and agree to */);
  const page: PhoneAuthPageConfig = {
    pageBackgroundPath: 'auth_page_bg',
    statusBarColor: surface,
    statusBarHidden: false,
    lightStatusBar: true,
    statusBarStyle: 'darkContent',

    navColor: surface,
    navHidden: false,
    navReturnHidden: false,
    navReturnImgPath: 'auth_nav_close',
    navText: '',

    webNavColor: surface,
    webNavTextColor: textPrimary,
    webNavTextSize: 17,
    webNavReturnImgPath: 'auth_nav_back',
    webViewStatusBarColor: surface,
    privacyNavColor: surface,
    privacyNavTitleColor: textPrimary,
    privacyNavTitleFontSize: 17,
    privacyNavBackImage: 'auth_nav_back',

    logoHidden: true,
    sloganTextColor: textSecondary,
    sloganTextSize: 12,
    sloganHidden: false,
    sloganOffsetYB: 335,
    customTitleText: i18n._('4ySvHd' /* Sign in to unlock all features */),
    numberColor: textPrimary,
    numberSize: 36,
    numberOffsetYB: 350,

    loginBtnText: i18n._('cTvscS' /* Sign in with this number */),
    loginBtnTextColor: onBrand,
    loginBtnTextSize: 16,
    loginBtnBgImgPath: 'auth_login_btn_bg',
    loginBtnHeight: 53,
    loginBtnMarginLeftAndRight: 24,
    loginBtnOffsetYB: 245,
    logBtnToastHidden: true,

    uncheckedImgPath: 'auth_checkbox_unchecked',
    checkedImgPath: 'auth_checkbox_checked',
    checkboxChecked: false,
    privacyTextColor: textSecondary,
    privacyLinkColor: brand,
    privacyTextSize: 11,
    privacyAlignment: 'center',
    privacyPreText: consentLeadIn,
    privacySufText: '',
    privacyOffsetYB: 210,
    privacyMargin: 24,
    vendorPrivacyPrefix: '《',
    vendorPrivacySuffix: '》',
    privacyOperatorPreText: '《',
    privacyOperatorSufText: '》',
    privacyOne: [i18n._('nUPQ76' /* Terms of Service */), `${SITE_ORIGIN}/legal/user-agreement`],
    privacyTwo: [i18n._('7nIkSW' /* Privacy Policy */), `${SITE_ORIGIN}/legal/privacy-policy`],

    // Asks whoever presses the button without having ticked the box, and then goes on by itself.
    privacyAlertIsNeedShow: true,
    privacyAlertIsNeedAutoLogin: true,
    privacyAlertCornerRadiusArray: [12, 12, 12, 12],
    privacyAlertBackgroundColor: surface,
    privacyAlertMaskIsNeedShow: true,
    privacyAlertMaskAlpha: 0.3,
    privacyAlertTitleContent: i18n._('KrgdJh' /* Read and agree to the terms */),
    privacyAlertTitleColor: textPrimary,
    privacyAlertTitleTextSize: 18,
    privacyAlertTitleAlignment: 'center',
    privacyAlertTitleOffsetY: 24,
    privacyAlertContentTextSize: 13,
    privacyAlertContentBaseColor: textSecondary,
    privacyAlertContentColor: brand,
    privacyAlertContentAlignment: 'center',
    privacyAlertContentHorizontalMargin: 20,
    privacyAlertContentMarginTop: 5,
    privacyAlertPreText: consentLeadIn,
    privacyAlertSufText: i18n._('LFBo0Z' /* and want to continue */),
    privacyAlertBtnContent: i18n._('DhQ41l' /* Agree and Sign In */),
    privacyAlertBtnTextColor: onBrand,
    privacyAlertBtnTextSize: 16,
    privacyAlertBtnBgImgPath: 'auth_login_btn_bg',
    privacyAlertBtnWidth: 250,
    privacyAlertBtnHeight: 44,
    privacyAlertDisagreeText: i18n._('qEa6dS' /* Disagree */),
    privacyAlertCloseBtnShow: false,
    tapPrivacyAlertMaskCloseAlert: true,
    privacyAlertWidth: 290,
    privacyAlertHeight: 245,

    // The SDK's own button stays hidden; ours takes its place.
    changeBtnHidden: true,
  };
  if (!showSwitchButton) return page;
  return {
    ...page,
    customSwitchBtnText: i18n._('J4QJUe' /* Sign in another way */),
    customSwitchBtnColor: brand,
    customSwitchBtnSize: 14,
    customSwitchBtnOffsetYB: 55,
  };
}
