/*
 * Decides which theme the parts outside the screens take, from two sources in one store: the
 * current route with its own theme, and claims made by focused screens. A screen rendered through
 * `ScreenTheme` with `syncChrome` mounts `ThemeClaim`, which on focus puts its path and theme at
 * the head of the list. `resolveActiveTheme` lets a claim for the current path win over the
 * route's theme. Claims outlive the focus of their screen and count again when the route returns
 * to that path.
 */
import { usePathname } from 'expo-router';
import { useFocusEffect } from 'expo-router/react-navigation';
import type { ComponentType, ReactNode } from 'react';
import { ScopedTheme } from 'uniwind';
import { create } from 'zustand';

export type ThemeName = 'light' | 'dark';

export type ScreenThemeClaim = { pathname: string; theme: ThemeName };

type ActiveThemeState = {
  routePathname: string;
  routeTheme: ThemeName;
  /** Newest first, at most one for each path. */
  screenThemeClaims: ScreenThemeClaim[];
  syncRouteTheme: (pathname: string, theme: ThemeName) => void;
  claimScreenTheme: (claim: ScreenThemeClaim) => void;
};

const MAX_CLAIMS = 8;

/** Which theme everything outside the screens shows: system bars, navigation, overlay hosts. */
export const useActiveThemeStore = create<ActiveThemeState>()((set) => ({
  routePathname: '',
  routeTheme: 'dark',
  screenThemeClaims: [],
  // Returning the same state object makes zustand skip its listeners, so repeating a route and
  // theme costs no render.
  syncRouteTheme: (pathname, theme) =>
    set((state) =>
      state.routePathname === pathname && state.routeTheme === theme
        ? state
        : { routePathname: pathname, routeTheme: theme },
    ),
  claimScreenTheme: (claim) =>
    set((state) => {
      const [first] = state.screenThemeClaims;
      // `ThemeClaim` passes a new callback when it renders, so the same claim can arrive
      // repeatedly; it must not build a new list each time.
      if (first?.pathname === claim.pathname && first.theme === claim.theme) return state;
      // The old claim of this path goes before the new one is put first, so a path never appears
      // twice. With eight claims stored, one for a ninth path pushes out the last.
      const others = state.screenThemeClaims.filter(({ pathname }) => pathname !== claim.pathname);
      return { screenThemeClaims: [claim, ...others].slice(0, MAX_CLAIMS) };
    }),
}));

export function resolveActiveTheme(
  state: Pick<ActiveThemeState, 'routePathname' | 'routeTheme' | 'screenThemeClaims'>,
): ThemeName {
  // With a light claim for `/a` and a dark route theme, `/a` resolves to light and `/b` to dark.
  const claim = state.screenThemeClaims.find(({ pathname }) => pathname === state.routePathname);
  return claim?.theme ?? state.routeTheme;
}

export const useActiveTheme = () => useActiveThemeStore(resolveActiveTheme);

type ScreenThemeProps = { theme: ThemeName; syncChrome?: boolean; children: ReactNode };

/** Shows its children in a theme; with `syncChrome`, the system bars and overlays follow. */
export function ScreenTheme({ theme, syncChrome = false, children }: ScreenThemeProps) {
  return (
    <ScopedTheme theme={theme}>
      {syncChrome && <ThemeClaim theme={theme} />}
      {children}
    </ScopedTheme>
  );
}

function ThemeClaim({ theme }: { theme: ThemeName }) {
  const pathname = usePathname();
  const claimScreenTheme = useActiveThemeStore((state) => state.claimScreenTheme);
  useFocusEffect(() => claimScreenTheme({ pathname, theme }));
  return null;
}

/**
 * Call it once at module level: each call makes a new component type, and React would remount the
 * screen if that happened during a render. It themes the screen's content only, as it leaves
 * `syncChrome` off.
 */
export function withScreenTheme<Props extends object>(
  Screen: ComponentType<Props>,
  theme: ThemeName,
): ComponentType<Props> {
  function ThemedScreen(props: Props) {
    return (
      <ScreenTheme theme={theme}>
        <Screen {...props} />
      </ScreenTheme>
    );
  }
  ThemedScreen.displayName = `withScreenTheme(${Screen.displayName || Screen.name || 'Screen'})`;
  return ThemedScreen;
}
