import { createContext, useContext } from 'react';
import { PixelRatio } from 'react-native';

import { bareClasses } from './class-names';
import { TYPOGRAPHY_TOKENS } from './tokens';

/** What a text is for decides how far it grows with the phone's font size. */
export type FontScaleRole = 'reading' | 'default' | 'display' | 'chrome';

export const FONT_SCALE_LINEAR_CEILING = 1.15;
export const FONT_SCALE_DAMPING = 0.5;
export const FONT_SCALE_CEILINGS: Record<FontScaleRole, number> = {
  reading: 1.25,
  default: 1.2,
  display: 1.15,
  chrome: 1.1,
};
export const FONT_SCALE_CEILING = FONT_SCALE_CEILINGS.default;
export const LARGE_TEXT_STACK_THRESHOLD = 1.15;
export const TYPOGRAPHY_ACCESSIBILITY_PROPS = {
  allowFontScaling: true,
  maxFontSizeMultiplier: FONT_SCALE_CEILING,
} as const;

export function resolveEffectiveFontScale(scale: number, role: FontScaleRole = 'default'): number {
  if (!Number.isFinite(scale) || scale <= 0) return 1;
  if (scale <= FONT_SCALE_LINEAR_CEILING) return scale;
  const damped =
    FONT_SCALE_LINEAR_CEILING + (scale - FONT_SCALE_LINEAR_CEILING) * FONT_SCALE_DAMPING;
  return Math.min(damped, FONT_SCALE_CEILINGS[role]);
}

/** What layout arithmetic multiplies sizes by. */
export const resolveLayoutFontScale = (scale: number, role?: FontScaleRole) =>
  Math.max(1, resolveEffectiveFontScale(scale, role));

export const isLargeTextLayout = (scale: number, role?: FontScaleRole) =>
  resolveLayoutFontScale(scale, role) > LARGE_TEXT_STACK_THRESHOLD;

export const resolveTypographyAccessibilityProps = (scale: number, role?: FontScaleRole) => ({
  allowFontScaling: true,
  maxFontSizeMultiplier: resolveLayoutFontScale(scale, role),
});

/** With `steps`, the size of the text as a whole number, the enlarged text is a whole number too. */
export function resolveSnappedFontScale(
  scale: number,
  role?: FontScaleRole,
  steps?: number,
): number {
  const effective = resolveEffectiveFontScale(scale, role);
  return steps && steps > 0 && effective > 1 ? Math.floor(steps * effective) / steps : effective;
}

const TYPES = {
  h1: { role: 'display', fontSize: TYPOGRAPHY_TOKENS['4xl'].fontSize },
  h2: { role: 'display', fontSize: TYPOGRAPHY_TOKENS['3xl'].fontSize },
  h3: { role: 'display', fontSize: TYPOGRAPHY_TOKENS['2xl'].fontSize },
  h4: { role: 'display', fontSize: TYPOGRAPHY_TOKENS.xl.fontSize },
  h5: { role: 'default', fontSize: TYPOGRAPHY_TOKENS.lg.fontSize },
  h6: { role: 'default', fontSize: TYPOGRAPHY_TOKENS.base.fontSize },
  body: { role: 'reading', fontSize: TYPOGRAPHY_TOKENS.base.fontSize },
  'body-sm': { role: 'reading', fontSize: TYPOGRAPHY_TOKENS.sm.fontSize },
  'body-xs': { role: 'default', fontSize: TYPOGRAPHY_TOKENS.xs.fontSize },
  code: { role: 'default', fontSize: TYPOGRAPHY_TOKENS.sm.fontSize },
} as const satisfies Record<string, { role: FontScaleRole; fontSize: number }>;

type TypographyType = keyof typeof TYPES;

const ROLES: Record<keyof typeof TYPOGRAPHY_TOKENS, FontScaleRole> = {
  '2xs': 'chrome',
  xs: 'default',
  sm: 'reading',
  base: 'reading',
  lg: 'default',
  xl: 'display',
  '2xl': 'display',
  '3xl': 'display',
  '4xl': 'display',
  '5xl': 'display',
  'xs-meta': 'default',
  'xs-prose': 'reading',
  'sm-prose': 'reading',
  'base-prose': 'reading',
  'base-meta': 'default',
};

const SIZES = Object.entries(TYPOGRAPHY_TOKENS).map(([key, { fontSize }]) => ({
  name: `text-${key}`,
  fontSize,
  role: ROLES[key as keyof typeof TYPOGRAPHY_TOKENS],
}));

/** The last size class counts; a size of its own takes the role of the nearest step of the scale. */
function findSizeClass(className: string | undefined) {
  for (const name of bareClasses(className).reverse()) {
    const size = SIZES.find((candidate) => candidate.name === name);
    if (size) return size;
    const pixels = /^text-\[(\d+(?:\.\d+)?)px\]$/.exec(name)?.[1];
    if (pixels === undefined) continue;
    const fontSize = Number(pixels);
    const distance = (candidate: { fontSize: number }) => Math.abs(candidate.fontSize - fontSize);
    const nearest = SIZES.reduce((best, next) => (distance(next) < distance(best) ? next : best));
    return { fontSize, role: nearest.role };
  }
}

/** @later */
export const resolveFontScaleRoleForTypographyType = (type: TypographyType = 'body') =>
  TYPES[type].role;

export const resolveFontScaleRoleForClassName = (className: string | undefined) =>
  findSizeClass(className)?.role;

export const resolveBaseFontSizeFromClassName = (className: string | undefined) =>
  findSizeClass(className)?.fontSize;

export const resolveBaseFontSize = (type: TypographyType = 'body', className?: string) =>
  resolveBaseFontSizeFromClassName(className) ?? TYPES[type].fontSize;

/** The phone's font scale; the root of the app fills it in, so that a change renders the texts anew. */
export const SystemFontScaleContext = createContext<number | undefined>(undefined);

/** The role that a container, such as an app bar, has for the texts inside it. */
export const TypographyScaleRoleContext = createContext<FontScaleRole | undefined>(undefined);

export const useSystemFontScale = () =>
  useContext(SystemFontScaleContext) ?? PixelRatio.getFontScale();

/** @later */
export const useContainerFontScaleRole = () => useContext(TypographyScaleRoleContext);

export function useSnappedTypographyAccessibilityProps(role?: FontScaleRole, steps?: number) {
  const scale = useSystemFontScale();
  return {
    allowFontScaling: true,
    maxFontSizeMultiplier: Math.max(1, resolveSnappedFontScale(scale, role, steps)),
  };
}

/** The largest multiplier for the label of a control, whose size is `baseSize` unless classes set it. */
export function useControlLabelFontScaleCeiling(className?: string, baseSize?: number): number {
  const steps = resolveBaseFontSizeFromClassName(className) ?? baseSize;
  return useSnappedTypographyAccessibilityProps('chrome', steps).maxFontSizeMultiplier;
}

export function useLayoutFontScale(role?: FontScaleRole) {
  const scale = useSystemFontScale();
  return {
    fontScale: resolveLayoutFontScale(scale, role),
    isLargeText: isLargeTextLayout(scale, role),
  };
}
