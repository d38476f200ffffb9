/** Switches compiled into the app. A feature that is off has no button and sends no request. */
export const FEATURES = {
  createMeme: false,
  profileFavorites: false,
  profileCreatorCenter: false,
  productSearch: true,
  productFavorite: false,
  productShare: true,
  productCart: true,
  shareQqWeibo: false,
  moderationApiEnabled: true,
  onboardingBackendSync: true,
};
