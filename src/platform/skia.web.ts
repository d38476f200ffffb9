import wasm from 'canvaskit-wasm/bin/full/canvaskit.wasm';

/** The browser fetches it when the first screen that draws opens: it weighs more than the app. */
export const loadSkia: typeof import('./skia').loadSkia = async () => {
  const { LoadSkiaWeb } = await import('@shopify/react-native-skia/lib/module/web/LoadSkiaWeb');
  await LoadSkiaWeb({ locateFile: () => wasm });
};
