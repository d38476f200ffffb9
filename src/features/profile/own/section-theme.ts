import { interpolate, interpolateColor } from 'react-native-reanimated';

import type { ThemeName } from '@/components/ui/screen-theme';
import { DARK_CREATE_COLORS, LIGHT_COMMERCE_COLORS } from '@/components/ui/tokens';

import { PROFILE_SECTIONS, type ProfileSection } from './sections';

/** What is sold or measured is light; what was made is dark. */
export const PROFILE_SECTION_THEMES: Record<ProfileSection, ThemeName> = {
  products: 'light',
  drafts: 'light',
  works: 'dark',
  materials: 'dark',
};

const POSITIONS = PROFILE_SECTIONS.map((_section, index) => index);
const LIGHTNESS = PROFILE_SECTIONS.map((section) =>
  PROFILE_SECTION_THEMES[section] === 'light' ? 1 : 0,
);

/** How light the page is at a position between two sections, from 0 to 1. */
export function interpolateProfileSectionTheme(progress: number): number {
  'worklet';
  return interpolate(progress, POSITIONS, LIGHTNESS, 'clamp');
}

type ColorName = 'surface' | 'textPrimary' | 'textSecondary';

/** A colour on its way from the dark theme to the light one. */
export function sectionColor(name: ColorName, progress: number): string {
  'worklet';
  return interpolateColor(
    interpolateProfileSectionTheme(progress),
    [0, 1],
    [DARK_CREATE_COLORS[name], LIGHT_COMMERCE_COLORS[name]],
  );
}
