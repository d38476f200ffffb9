import { useRecyclingState } from '@shopify/flash-list';
import { UserIcon } from 'phosphor-react-native/src/icons/User';
import { createContext, type ReactNode, useContext, useState } from 'react';
import {
  type ImageStyle,
  type LayoutChangeEvent,
  type StyleProp,
  View,
  type ViewProps,
} from 'react-native';

import { cn } from './class-names';
import { Icon } from './icon';
import { Image, type ImageProps } from './image';
import { useImageLoadWatchdog } from './image-load-watchdog';
import { Skeleton } from './skeleton';
import { Typography } from './typography';

type AvatarProps = ViewProps & { alt: string };

/**
 * The default setter does nothing, so the image also works outside an `Avatar`; a fallback there
 * stays visible.
 */
const LoadedPictureContext = createContext({ isLoaded: false, setLoaded: (_is: boolean) => {} });

/** A circle for a picture and its fallback, read out as one picture. */
export function Avatar({ alt, className, children, ...props }: AvatarProps) {
  const [isLoaded, setLoaded] = useState(false);
  const loadedPicture = { isLoaded, setLoaded };
  return (
    <View
      accessible
      role="img"
      aria-label={alt}
      className={cn('size-8 shrink-0 overflow-hidden rounded-full bg-secondary', className)}
      {...props}
    >
      <LoadedPictureContext value={loadedPicture}>{children}</LoadedPictureContext>
    </View>
  );
}

/**
 * Keeps the shared flag up to date and then calls the caller's handler. `props` cannot undo this,
 * as both handlers are taken out of it first.
 */
export function AvatarImage({ className, onLoad, onError, ...props }: ImageProps) {
  const { setLoaded } = useContext(LoadedPictureContext);
  return (
    <Image
      className={cn('size-full', className)}
      fallback={null}
      onLoad={(event) => {
        setLoaded(true);
        onLoad?.(event);
      }}
      onError={(event) => {
        // Brings the fallback back when a later source fails after an earlier one had loaded.
        setLoaded(false);
        onError?.(event);
      }}
      {...props}
    />
  );
}

/** Stands in until the picture has loaded; it would show through a transparent one. */
export function AvatarFallback({ className, ...props }: ViewProps) {
  const { isLoaded } = useContext(LoadedPictureContext);
  if (isLoaded) return null;
  return (
    <View
      className={cn(
        'absolute inset-0 items-center justify-center rounded-full bg-secondary',
        className,
      )}
      {...props}
    />
  );
}

const DIAMETER_BEFORE_LAYOUT = 32;

function useAvatarDiameter(onLayout: ViewProps['onLayout']) {
  const [diameter, setDiameter] = useState(DIAMETER_BEFORE_LAYOUT);
  const measure = (event: LayoutChangeEvent) => {
    const { width, height } = event.nativeEvent.layout;
    if (width > 0 && height > 0) setDiameter(Math.min(width, height));
    onLayout?.(event);
  };
  return { diameter, onLayout: measure };
}

type LoadStatus = 'loading' | 'loaded' | 'error';

type Person = {
  /** The address of the picture. */
  uri?: string | null;
  name?: string | null;
  /** Read out instead of the name. */
  alt?: string | null;
  /** Without a picture: the first character of the name, or always a person. */
  fallbackVariant?: 'monogram' | 'person';
  imageDelivery?: ImageProps['imageDelivery'];
};

/**
 * The address and its delivery are missing here because the caller has already made `picture` from
 * them.
 */
type PersonCircleProps = Omit<ViewProps, 'children'> &
  Omit<Person, 'uri' | 'imageDelivery'> & {
    picture: ReactNode;
    status: LoadStatus;
    fallbackTestID?: string;
  };

function PersonCircle({
  name,
  alt,
  fallbackVariant = 'monogram',
  picture,
  status,
  fallbackTestID,
  className,
  testID,
  onLayout,
  ...props
}: PersonCircleProps) {
  const { diameter, onLayout: measure } = useAvatarDiameter(onLayout);
  // `||` instead of `??` lets blank text fall through: an `alt` of spaces gives way to the name,
  // and without either the label is `avatar`.
  const label = alt?.trim() || name?.trim() || 'avatar';
  return (
    <Avatar
      alt={label}
      className={cn(className, 'bg-secondary')}
      testID={testID}
      onLayout={measure}
      {...props}
    >
      {picture}
      {status === 'loading' && (
        <Skeleton
          className="absolute inset-0 rounded-full"
          pointerEvents="none"
          testID={testID && `${testID}-loading`}
        />
      )}
      {status === 'error' && (
        <AvatarFallback testID={fallbackTestID}>
          <StandIn name={name} variant={fallbackVariant} diameter={diameter} />
        </AvatarFallback>
      )}
    </Avatar>
  );
}

type StandInProps = Pick<Person, 'name'> & {
  variant: Person['fallbackVariant'];
  diameter: number;
};

function StandIn({ name, variant, diameter }: StandInProps) {
  // Destructuring a string takes a whole code point, so a character outside the basic plane is not
  // cut in half. A missing or blank name leaves `initial` undefined, which leads to the icon
  // below.
  const [initial] = name?.trim() ?? '';
  if (variant !== 'monogram' || !initial) {
    return (
      <Icon
        as={UserIcon}
        className="text-muted-foreground"
        size={Math.round(diameter * 0.45)}
        weight={variant === 'person' ? 'regular' : 'fill'}
      />
    );
  }
  // A diameter of 40 gives a font size of 26 and a line height of 33. The system's font scale is
  // held at 1 below, since the letter must fit the circle and not the reader's text size.
  const fontSize = Math.round(diameter * 0.65);
  return (
    <Typography
      type="body-xs"
      weight="semibold"
      align="center"
      className="text-muted-foreground"
      maxFontSizeMultiplier={1}
      style={{ fontSize, lineHeight: Math.round(fontSize * 1.25) }}
    >
      {initial}
    </Typography>
  );
}

export type UserAvatarProps = Omit<ViewProps, 'children'> &
  Person & {
    imageTestID?: string;
    fallbackTestID?: string;
    imageClassName?: string;
    imageStyle?: StyleProp<ImageStyle>;
  };

/** A person in an ordinary view. In cells that a list recycles, take the one below. */
export function UserAvatar({
  uri,
  imageDelivery = 'icon',
  imageTestID,
  imageClassName,
  imageStyle,
  ...props
}: UserAvatarProps) {
  const url = uri?.trim();
  // Goes back to its initial value when the address changes, so the outcome of one picture is not
  // carried over to the next.
  const [status, setStatus] = useRecyclingState<LoadStatus>(url ? 'loading' : 'error', [url]);
  // The key mounts a new image for each address, in step with the status reset above.
  const picture = url && (
    <Image
      key={url}
      source={url}
      imageDelivery={imageDelivery}
      className={cn('absolute inset-0', imageClassName)}
      style={imageStyle}
      testID={imageTestID}
      onLoad={() => setStatus('loaded')}
      onError={() => setStatus('error')}
    />
  );
  return <PersonCircle picture={picture} status={status} {...props} />;
}

export type RecycledUserAvatarProps = Omit<ViewProps, 'children'> &
  Person & {
    /** Names the cell's item. */
    recyclingKey: string;
  };

/** A person in a cell that a list uses for one item after another. */
export function RecycledUserAvatar({
  uri,
  imageDelivery = 'icon',
  recyclingKey,
  ...props
}: RecycledUserAvatarProps) {
  const url = uri?.trim();
  // Joins item and address, so two items with the same picture still count as different ones.
  const itemKey = url && `${recyclingKey}:${url}`;
  // A new `attempt` clears the failure below and also changes the image's `recyclingKey`. Both
  // outcomes must be reported back to the watchdog, as the handlers do.
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(itemKey);
  // While it loads, the plain circle is enough: in a list, a pulse for each face costs too much.
  const [hasFailed, setHasFailed] = useRecyclingState(!url, [itemKey, attempt]);
  const picture = url && (
    <Image
      source={url}
      imageDelivery={imageDelivery}
      recyclingKey={`${itemKey}#${attempt}`}
      className="absolute inset-0"
      transition={150}
      testID={props.testID && `${props.testID}-image`}
      onLoad={() => {
        // The second argument tells the list to skip its layout pass: only the inside of the
        // circle changes, not its size.
        setHasFailed(false, true);
        onLoaded();
      }}
      onError={() => {
        setHasFailed(true, true);
        onErrored();
      }}
    />
  );
  // `loaded` here also covers a picture still on its way, which keeps the skeleton out.
  return <PersonCircle picture={picture} status={hasFailed ? 'error' : 'loaded'} {...props} />;
}
