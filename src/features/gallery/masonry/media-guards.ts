export const hasNonEmptyMediaUri = (uri: unknown): uri is string =>
  typeof uri === 'string' && uri.trim() !== '';

export const hasPositiveAspectRatio = (ratio: unknown): ratio is number =>
  typeof ratio === 'number' && Number.isFinite(ratio) && ratio > 0;

export const hasPositiveImageDimensions = (width: unknown, height: unknown): boolean =>
  hasPositiveAspectRatio(width) && hasPositiveAspectRatio(height);
