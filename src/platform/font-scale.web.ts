import { deviceSetting } from './browser-console';

const scale = deviceSetting('fontScale', 1);

// The browsers of phones enlarge letters by this property; others leave them as they are.
document.documentElement.style.setProperty('text-size-adjust', `${scale * 100}%`);

export const useFontScale: typeof import('./font-scale').useFontScale = () => scale;
