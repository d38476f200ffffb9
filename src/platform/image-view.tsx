import { Image, type ImageProps } from 'expo-image';
import { type ImageSourcePropType, PixelRatio, Image as SystemImage } from 'react-native';
import { withUniwind } from 'uniwind';

/** Draws pictures from addresses, files and the app itself, and keeps them in a cache. */
export const ImageView = withUniwind(
  (props: ImageProps) => (props.blurRadius ? <BlurredImage {...props} /> : <Image {...props} />),
  { style: { fromClassName: 'className' } },
);

/** The package itself ends the app on some phones when it blurs several pictures at once. */
function BlurredImage({
  source,
  contentFit,
  blurRadius = 0,
  accessible,
  style,
  testID,
  onLoad,
  onError,
}: ImageProps) {
  return (
    <SystemImage
      accessible={accessible}
      // It takes dp for pixels of the screen, but blurs those of the file, which is the same on all phones.
      blurRadius={(blurRadius * 6) / PixelRatio.get()}
      onError={({ nativeEvent }) => onError?.({ error: String(nativeEvent.error) })}
      onLoad={({ nativeEvent: { source: loaded } }) => {
        const { uri: url, width, height } = loaded;
        onLoad?.({ cacheType: 'none', source: { url, width, height, mediaType: null } });
      }}
      source={(typeof source === 'string' ? { uri: source } : source) as ImageSourcePropType}
      style={[{ objectFit: contentFit }, style]}
      testID={testID}
    />
  );
}
