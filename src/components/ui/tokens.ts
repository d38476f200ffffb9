// The numbers behind the classes of the same names. Lengths in dp, durations in milliseconds.
// The stylesheet repeats them for the classes; a test holds both equal.

/** The order counts: of two entries of one font size, the first gives that size its role. */
export const TYPOGRAPHY_TOKENS = {
  '2xs': { fontSize: 10, lineHeight: 14 },
  xs: { fontSize: 12, lineHeight: 18 },
  sm: { fontSize: 14, lineHeight: 20 },
  base: { fontSize: 16, lineHeight: 24 },
  lg: { fontSize: 18, lineHeight: 26 },
  xl: { fontSize: 20, lineHeight: 28 },
  '2xl': { fontSize: 24, lineHeight: 32 },
  '3xl': { fontSize: 30, lineHeight: 38 },
  '4xl': { fontSize: 36, lineHeight: 44 },
  '5xl': { fontSize: 48, lineHeight: 56 },
  'xs-meta': { fontSize: 12, lineHeight: 16 },
  'xs-prose': { fontSize: 12, lineHeight: 20 },
  'sm-prose': { fontSize: 14, lineHeight: 24 },
  'base-prose': { fontSize: 16, lineHeight: 28 },
  'base-meta': { fontSize: 16, lineHeight: 20 },
} as const;

export const RADIUS_TOKENS = {
  base: 16,
  badge: 6,
  media: 6,
  control: 16,
  cardTight: 10,
  cardCompact: 16,
  card: 24,
  sheet: 32,
  sm: 6,
  md: 10,
  lg: 16,
  xl: 24,
  '2xl': 32,
} as const;

export const OPACITY_TOKENS = { enabled: 1, disabled: 0.4, pressed: 0.84 } as const;

export const SPACING_TOKENS = {
  pageGutter: 12,
  gridGap: 8,
  contentGap: 8,
  rowGap: 12,
  panelInset: 16,
  sectionGap: 24,
  mediaContentTop: 8,
  mediaContentHorizontal: 2,
  mediaContentBottom: 4,
} as const;

export const SIZE_TOKENS = {
  dialog: 360,
  reading: 600,
  mediaCaption: 48,
  artworkCanvas: 320,
} as const;

export const ASPECT_TOKENS = {
  square: '1 / 1',
  card: '3 / 4',
  landscape: '4 / 3',
  banner: '2 / 1',
} as const;

export const ASPECT_RATIOS = { square: 1, card: 0.75, landscape: 1.3333, banner: 2 } as const;

export const MOTION_TOKENS = { pressIn: 90, pressOut: 140, transition: 180 } as const;

/** Keys that end in Argb have their alpha first, as native Android settings take it. */
export const LIGHT_COMMERCE_COLORS = {
  background: '#F7F8F8',
  surface: '#FFFFFF',
  surfaceTransparentArgb: '#00FFFFFF',
  surfaceSubtle: '#F0F1F3',
  textPrimary: '#18181B',
  textSecondary: '#5E777B',
  textTertiary: '#A5A9B1',
  borderSubtle: '#D3E1E3',
  controlDisabled: '#D9D9D9',
  brand: '#1ABBDC',
  brandText: '#08788E',
  brandSoft: 'rgba(26, 187, 220, 0.08)',
  brandSoftArgb: '#141ABBDC',
  onBrand: '#FFFFFF',
  danger: '#FF5252',
} as const;

export const DARK_CREATE_COLORS = {
  background: '#0B0E0E',
  surface: '#181D1F',
  surfaceTransparentArgb: '#00181D1F',
  surfaceSubtle: '#222329',
  textPrimary: '#FCFCFC',
  textSecondary: '#8BA6AA',
  textTertiary: '#626771',
  borderSubtle: '#202B2D',
  controlDisabled: '#3A3B42',
  brand: '#00CAE0',
  brandSoft: 'rgba(0, 202, 224, 0.12)',
  onBrand: '#0B0B0E',
  danger: '#FF5252',
} as const;

export const NATIVE_THEME_COLORS = {
  light: LIGHT_COMMERCE_COLORS,
  dark: DARK_CREATE_COLORS,
} as const;

/** The light brand colour as the integer that notification channels take. */
export const LIGHT_COMMERCE_BRAND_ARGB = 0xff1abbdc;

export const MINIMUM_TOUCH_TARGET = 48;

export const APP_BAR_LAYOUT = {
  height: 54,
  actionSize: 44,
  actionIconSize: 24,
  minimumTouchTarget: MINIMUM_TOUCH_TARGET,
} as const;

/** How far an icon at the edge of a bar moves outwards, so that it lines up with the content. */
export const APP_BAR_ACTION_OPTICAL_INSET =
  (APP_BAR_LAYOUT.actionSize - APP_BAR_LAYOUT.actionIconSize) / 2;

export const TAB_BAR_LAYOUT = {
  contentHeight: 60,
  icon: { containerWidth: 32, containerHeight: 28, size: 24 },
  label: { fontSize: 12, lineHeight: 14 },
  createButton: { width: 68, height: 44, iconSize: 26 },
  badge: {
    top: -4,
    right: -8,
    minWidth: 18,
    height: 18,
    horizontalPadding: 3,
    fontSize: 11,
    lineHeight: 11,
  },
} as const;

export const SCREEN_CONTENT_HORIZONTAL_INSET = SPACING_TOKENS.pageGutter;

/** Window widths from which grids take more columns. */
export const LAYOUT_BREAKPOINTS = { medium: 600, expanded: 840 } as const;

export const READABLE_CONTENT_MAX_WIDTH = SIZE_TOKENS.reading;
