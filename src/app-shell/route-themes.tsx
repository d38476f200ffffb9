import { DarkTheme, DefaultTheme, type Theme, usePathname } from 'expo-router';
import { type ReactNode, useLayoutEffect } from 'react';
import { View } from 'react-native';

import { type ThemeName, useActiveTheme, useActiveThemeStore } from '@/components/ui/screen-theme';
import { NATIVE_THEME_COLORS } from '@/components/ui/tokens';

/** Where people choose, pay and measure. A path that ends in "/" stands only for what is below it. */
const LIGHT_PATHS = [
  '/quick-design',
  '/artwork-editor',
  '/product/',
  '/products/',
  '/search',
  '/cart',
  '/checkout',
  '/address',
  '/orders',
  '/after-sales',
  '/earnings',
  '/share/cart/',
];

export function themeForPath(pathname: string): ThemeName {
  const isLight = LIGHT_PATHS.some((path) =>
    path.endsWith('/')
      ? pathname.startsWith(path)
      : pathname === path || pathname.startsWith(`${path}/`),
  );
  return isLight ? 'light' : 'dark';
}

/** Tells everything outside the screens which theme the current path has, before it is painted. */
export function ActiveThemeSync() {
  const pathname = usePathname();
  const syncRouteTheme = useActiveThemeStore((state) => state.syncRouteTheme);
  useLayoutEffect(
    () => syncRouteTheme(pathname, themeForPath(pathname)),
    [pathname, syncRouteTheme],
  );
  return null;
}

function navigationTheme(base: Theme, name: ThemeName): Theme {
  const colors = NATIVE_THEME_COLORS[name];
  return {
    ...base,
    colors: {
      background: colors.background,
      border: colors.borderSubtle,
      card: colors.surface,
      notification: colors.danger,
      primary: colors.brand,
      text: colors.textPrimary,
    },
  };
}

export const NAV_THEME: Record<ThemeName, Theme> = {
  light: navigationTheme(DefaultTheme, 'light'),
  dark: navigationTheme(DarkTheme, 'dark'),
};

/** What shows behind the screens while they move, and below transparent ones. */
export function NavigationThemeUnderlay({ children }: { children: ReactNode }) {
  const theme = useActiveTheme();
  return (
    <View style={{ flex: 1, backgroundColor: NAV_THEME[theme].colors.background }}>{children}</View>
  );
}
