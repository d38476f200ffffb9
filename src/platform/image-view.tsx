import { Image } from 'expo-image';
import { withUniwind } from 'uniwind';

/** Draws pictures from addresses, files and the app itself, and keeps them in a cache. */
export const ImageView = withUniwind(Image, { style: { fromClassName: 'className' } });
