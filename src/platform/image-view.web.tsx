import { Image, type ImageProps } from 'expo-image';
import { type CSSProperties, type SyntheticEvent, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { withUniwind } from 'uniwind';

type ImageViewProps = ImageProps & { className?: string };

const PackageImage = withUniwind(Image, { style: { fromClassName: 'className' } });

/**
 * The package's own browser view renders anew at each step of a load, which makes lists of
 * pictures stutter. So pictures with an address are drawn here, by one element without a state.
 */
function BrowserImage(props: ImageViewProps) {
  const { source, placeholder, tintColor } = props;
  const uri = typeof source === 'string' ? source : addressOf(source);
  const key = props.recyclingKey ?? uri;
  const element = useRef<HTMLImageElement>(null);
  useLayoutEffect(() => {
    // On a covered screen, a picture from the browser's cache can load or fail before React listens
    // to its element. Given its address again, the element tells once more.
    const image = element.current;
    if (!uri || !image?.complete || image.style.opacity !== '0') return;
    image.style.transition = 'none';
    image.src = uri;
  }, [key, uri]);
  if (!uri || placeholder || tintColor) return <PackageImage {...props} />;

  const { contentFit = 'cover', transition, blurRadius, priority } = props;
  const { accessibilityLabel, onLoad, onError, onDisplay, style, className, ...rest } = props;
  const fade = typeof transition === 'number' ? transition : (transition?.duration ?? 0);
  const picture: CSSProperties = {
    width: '100%',
    height: '100%',
    objectFit: contentFit,
    filter: blurRadius ? `blur(${blurRadius}px)` : undefined,
    // Hidden until it has loaded: for one that fails, browsers draw a frame of their own.
    opacity: 0,
    transition: `opacity ${fade}ms`,
  };
  const show = ({ currentTarget }: SyntheticEvent<HTMLImageElement>) => {
    currentTarget.style.opacity = '1';
    const { naturalWidth: width, naturalHeight: height } = currentTarget;
    onLoad?.({ cacheType: 'none', source: { url: uri, width, height, mediaType: null } });
    onDisplay?.();
  };
  return (
    <View
      className={className}
      style={[styles.frame, style]}
      testID={rest.testID}
      pointerEvents={rest.pointerEvents}
    >
      <img
        // A new element drops the last picture at once, and loads again for a new attempt. With the
        // same key, the last one stays until the next has loaded, as on a phone.
        key={key}
        ref={element}
        src={uri}
        alt={accessibilityLabel ?? ''}
        draggable={false}
        fetchPriority={priority === 'high' || priority === 'low' ? priority : undefined}
        style={picture}
        onLoad={show}
        onError={({ currentTarget }) => {
          currentTarget.style.opacity = '0';
          onError?.({ error: `Failed to load image from url: ${uri}` });
        }}
      />
    </View>
  );
}

function addressOf(source: ImageProps['source']): string | undefined {
  const isPlain = typeof source === 'object' && source !== null && 'uri' in source;
  return isPlain && !source.headers ? source.uri : undefined;
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });

export const ImageView = BrowserImage as typeof import('./image-view').ImageView;
