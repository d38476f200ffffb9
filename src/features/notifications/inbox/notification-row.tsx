/*
 * Draws one inbox message: an avatar, picture or icon on the left, and title, age and body beside
 * it. Two questions shape the row: does the message come from a person, and can that person's
 * profile be opened? If it can, the avatar is a second button laid over a blank in the row. If
 * not, the row's own button covers everything, and Leading picks what stands on the left. Both
 * buttons hand the message to the parent, which decides where to go.
 */
import { useLingui } from '@lingui/react';
import { BellIcon } from 'phosphor-react-native/src/icons/Bell';
import { CarIcon } from 'phosphor-react-native/src/icons/Car';
import { ChatCircleIcon } from 'phosphor-react-native/src/icons/ChatCircle';
import { GiftIcon } from 'phosphor-react-native/src/icons/Gift';
import { HandbagIcon } from 'phosphor-react-native/src/icons/Handbag';
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { RepeatIcon } from 'phosphor-react-native/src/icons/Repeat';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { UserPlusIcon } from 'phosphor-react-native/src/icons/UserPlus';
import { WalletIcon } from 'phosphor-react-native/src/icons/Wallet';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { ariaValue } from '@/components/ui/accessibility-state';
import { RecycledUserAvatar } from '@/components/ui/avatar';
import { cn } from '@/components/ui/class-names';
import { useLayoutFontScale } from '@/components/ui/font-scale';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { Typography } from '@/components/ui/typography';
import { formatGalleryRelativeTime } from '@/features/gallery/posts/relative-time';
import { useAge } from '@/lib/i18n/use-age';
import type { InboxMessage } from './schema';

import { isInboxActorMessage, resolveInboxActorHref } from './inbox-messages';

type NotificationRowProps = {
  message: InboxMessage;
  onPress: (message: InboxMessage) => void;
  onActorPress: (message: InboxMessage) => void;
};

export function NotificationRow({ message, onPress, onActorPress }: NotificationRowProps) {
  // While readAt is null the message is unread, which shows in three places: the spoken value, the
  // bolder title and the dot.
  const { title, body, imageUrl, readAt, createdAt } = message;
  const { _ } = useLingui();
  // Beside the age, a large title would have room for a word or two.
  const { isLargeText } = useLayoutFontScale();
  // These two can differ. A "gallery.post.liked" message without a username counts as from a
  // person and gets an avatar, but there is no profile to open, so the avatar stays inside the
  // row's button. The reverse cannot happen, since a username is enough for both.
  const isFromActor = isInboxActorMessage(message);
  const opensActor = resolveInboxActorHref(message) !== null;
  // A person's avatar takes the place on the left, so the picture moves beside the body. For other
  // messages Leading already shows it, and it would appear twice.
  const inlinePicture = isFromActor ? imageUrl : null;
  // The blank of size-12 holds the place of the ActorButton, which is positioned by top-3 and
  // left-page-gutter. These match the row's py-3 and px-page-gutter, so a change to one needs the
  // same change to the other, or the avatar leaves its blank. The line for the body is drawn for a
  // picture alone too; the empty text then still fills the width and keeps the picture at the far
  // end.
  return (
    <View>
      <Pressable
        accessibilityLabel={[title, body].filter(Boolean).join('，')}
        {...ariaValue(!readAt && _('3D0Syc' /* Unread */))}
        className="flex-row gap-3 px-page-gutter py-3 active:opacity-pressed"
        onPress={() => onPress(message)}
        role="button"
      >
        {opensActor ? <View className="size-12" /> : <Leading message={message} />}
        <View className="min-w-0 flex-1 justify-center gap-0.5">
          <View className={isLargeText ? undefined : 'flex-row items-baseline gap-2'}>
            <Typography
              className={isLargeText ? undefined : 'flex-1'}
              numberOfLines={isLargeText ? 2 : 1}
              type="body-sm"
              weight={readAt ? 'semibold' : 'bold'}
            >
              {title}
            </Typography>
            <MessageAge createdAt={createdAt} />
          </View>
          {(body !== '' || inlinePicture) && (
            <View className="flex-row gap-2">
              <Typography className="flex-1" color="muted" numberOfLines={2} type="body-sm">
                {body}
              </Typography>
              {inlinePicture && (
                <NotificationContentPreview
                  className="size-6 rounded-badge"
                  messageId={message.id}
                  url={inlinePicture}
                />
              )}
            </View>
          )}
        </View>
      </Pressable>
      {opensActor && (
        // Beside the row's button: within it, a screen reader would not find this one.
        <View className="absolute top-3 left-page-gutter">
          <ActorButton message={message} onPress={() => onActorPress(message)} />
        </View>
      )}
    </View>
  );
}

/** By itself, it is all that renders again with each minute. */
function MessageAge({ createdAt }: Pick<InboxMessage, 'createdAt'>) {
  // Passed as a function and not as a finished text, so that the hook can work out the age anew.
  const age = useAge(() => formatGalleryRelativeTime(createdAt));
  return (
    <Typography className="text-xs text-tertiary-foreground" numberOfLines={1}>
      {age}
    </Typography>
  );
}

function Leading({ message }: { message: InboxMessage }) {
  // The row comes here only when no profile can be opened, so this is the avatar of a person
  // without a username.
  if (isInboxActorMessage(message)) return <NotificationActorAvatar message={message} />;
  const { id, imageUrl, readAt } = message;
  if (imageUrl) {
    return (
      <WithUnreadDot isUnread={!readAt}>
        <NotificationContentPreview className="size-12 rounded-md" messageId={id} url={imageUrl} />
      </WithUnreadDot>
    );
  }
  // The type is asked first and the category is the fallback. For a category of GENERATION,
  // "gallery.task.failed" has its own entry and gives the sparkle in the danger tone, while
  // "gallery.task.succeeded" has none and gives the muted sparkle.
  const [icon, tone] = TYPE_ICONS.get(message.type) ?? CATEGORY_ICONS[message.category];
  return (
    <WithUnreadDot isUnread={!readAt}>
      <View className="size-12 items-center justify-center rounded-full bg-card">
        <Icon
          as={icon}
          className={TONES[tone]}
          size={22}
          weight={icon === HeartIcon ? 'fill' : 'regular'}
        />
      </View>
    </WithUnreadDot>
  );
}

/**
 * The class names are written out in full because Tailwind finds them by reading the source; one
 * put together from a tone at run time could go without its style.
 */
const TONES = {
  brand: 'text-content-brand',
  danger: 'text-destructive',
  muted: 'text-muted-foreground',
};

type Mark = [icon: IconGlyph, tone: keyof typeof TONES];

const TYPE_ICONS = new Map<string, Mark>([
  ['gallery.task.failed', [SparkleIcon, 'danger']],
  ['gallery.work.commented', [ChatCircleIcon, 'brand']],
  ['gallery.comment.replied', [ChatCircleIcon, 'brand']],
  ['gallery.user.followed', [UserPlusIcon, 'brand']],
  ['gallery.post.reblogged', [RepeatIcon, 'brand']],
]);

/**
 * The Record type makes the compiler demand an entry for each category, so the fallback in Leading
 * has an icon to show. A category unknown to the schema is parsed as ANNOUNCEMENT and so gets the
 * bell.
 */
const CATEGORY_ICONS: Record<InboxMessage['category'], Mark> = {
  COMMUNITY: [HeartIcon, 'brand'],
  GENERATION: [SparkleIcon, 'muted'],
  ORDER: [HandbagIcon, 'muted'],
  LOGISTICS: [CarIcon, 'muted'],
  VERIFICATION: [ShieldCheckIcon, 'muted'],
  WITHDRAW: [WalletIcon, 'muted'],
  MARKETING: [GiftIcon, 'muted'],
  ANNOUNCEMENT: [BellIcon, 'muted'],
};

/**
 * Avatar, picture and icon disc are all size-12 like this wrapper, so the dot sits at the same
 * corner of each. It comes after the children in order to lie on top of them.
 */
const WithUnreadDot = ({ isUnread, children }: { isUnread: boolean; children: ReactNode }) => (
  <View className="size-12">
    {children}
    {isUnread && (
      <View
        className="absolute -top-0.5 -right-0.5 size-3.5 rounded-full border-2 border-background bg-control-brand"
        testID="unread-dot"
      />
    )}
  </View>
);

function ActorButton({ message, onPress }: { message: InboxMessage; onPress: () => void }) {
  const { _ } = useLingui();
  // The username stands in for a missing name; a message with this button has one, as there would
  // be no profile to open otherwise.
  const actorLabel = message.actorName ?? message.actorUsername ?? _('LFv8_J' /* this user */);
  return (
    <Pressable
      accessibilityLabel={_('AwIKnJ' /* View {actorLabel}'s profile */, { actorLabel })}
      className="rounded-full active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <NotificationActorAvatar message={message} />
    </Pressable>
  );
}

function NotificationActorAvatar({ message }: { message: InboxMessage }) {
  const { _ } = useLingui();
  const { id, actorId, actorUsername, actorName, avatarUrl, readAt } = message;
  // The recycling key joins message and person, so a cell that the list reuses for another message
  // does not pass for the same avatar. The ":actor:" part keeps it distinct from the key of the
  // message's picture.
  return (
    <WithUnreadDot isUnread={!readAt}>
      <RecycledUserAvatar
        alt={
          actorName
            ? _('yNdEAg' /* {0}'s avatar */, { 0: actorName })
            : _('TCxUkt' /* User avatar */)
        }
        className="size-12"
        imageDelivery="thumbnail"
        name={actorName}
        recyclingKey={`${id}:actor:${actorId ?? actorUsername ?? 'unknown'}`}
        uri={avatarUrl}
      />
    </WithUnreadDot>
  );
}

type NotificationContentPreviewProps = { messageId: string; url: string; className: string };

function NotificationContentPreview({
  messageId,
  url,
  className,
}: NotificationContentPreviewProps) {
  const key = `${messageId}:image`;
  // The watchdog is given the key without the attempt, while the image gets both. For message m1,
  // a step from attempt 1 to 2 changes the image's key from "m1:image#1" to "m1:image#2", so it
  // counts as a new image and is loaded again.
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(key);
  return (
    <Image
      containerClassName={cn('overflow-hidden bg-muted-surface', className)}
      imageDelivery="thumbnail"
      onError={onErrored}
      onLoad={onLoaded}
      recyclingKey={`${key}#${attempt}`}
      source={url}
      transition={140}
    />
  );
}
