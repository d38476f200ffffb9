import type { SkImage } from '@shopify/react-native-skia';

import type { MockupSource } from './mockup-source';

/** The prepared maps of one photograph; each is there only when the server has it. */
export type MockupMapImages = Partial<
  Record<'displace' | 'wrinkle' | 'smooth' | 'light' | 'cloth' | 'hair' | 'photoLow', SkImage>
>;

/** Will load a photograph and keep it for the next call. The cache releases it, not the caller. */
export async function loadSkImage(_url: string): Promise<SkImage> {
  throw new Error('Nothing loads photographs yet');
}

/** Will load a picture that the caller releases. */
export async function loadTransientSkImage(_uri: string): Promise<SkImage> {
  throw new Error('Nothing loads photographs yet');
}

/** Will load the maps of a photograph. Never fails: a map that cannot be had is left out. */
export async function loadPrebuiltMaps(_source: MockupSource): Promise<MockupMapImages> {
  return {};
}

/** Will release all photographs that nobody uses. */
export function disposeAssetCache(): void {}
