import { useLingui } from '@lingui/react';
import { Pressable } from 'react-native';

import { CreatorLine } from '@/features/people/creator-line';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import type { Order } from './schema';

/** Who sells what was ordered, and the way to their page. */
export function OrderCreator({ order: { id, creator } }: { order: Order }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const username = creator.username.trim();
  const line = (
    <CreatorLine image={creator.image} name={creator.name} recyclingKey={`order:${id}:creator`} />
  );
  if (!username) return line;
  return (
    <Pressable
      accessibilityLabel={_('4Vaa2b' /* View creator {0} */, { 0: creator.name })}
      className="shrink active:opacity-pressed"
      hitSlop={12}
      onPress={() =>
        navigation.push({ pathname: '/gallery/author/[username]', params: { username } })
      }
      role="button"
    >
      {line}
    </Pressable>
  );
}
