/*
 * Lets the writer pick a community from a sideways scrolling radio group tied to the form's
 * communityId. The state of the catalog query decides what is shown: a spinner, a button to load
 * again, a notice that none is open, or the choices. The form holds the selection, and a press
 * writes to it. Whenever the held id is not among those offered, an effect puts in the wanted
 * community or else the first one.
 */
import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { UsersIcon } from 'phosphor-react-native/src/icons/Users';
import { useEffect } from 'react';
import { useController, type UseFormReturn } from 'react-hook-form';
import { Pressable, ScrollView, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Button, ButtonLabel } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import type { useGalleryCatalog } from '@/features/gallery/feeds/queries';
import type { GalleryCommunity } from '@/features/gallery/feeds/schema';
import { queryView } from '@/lib/query-view';

import type { CommunityPostValues } from './community-post-schema';

/**
 * The catalog is used only for its loading state and for loading again; what can be chosen comes
 * from communities, which the parent has already filtered.
 */
type CommunityChoicesProps = {
  form: UseFormReturn<CommunityPostValues>;
  catalog: ReturnType<typeof useGalleryCatalog>;
  /** Those that take posts. */
  communities: readonly GalleryCommunity[];
  /** The community from which the screen was opened. */
  wantedId?: string;
};

export function CommunityChoices({ form, catalog, communities, wantedId }: CommunityChoicesProps) {
  const { _ } = useLingui();
  const { control, setValue } = form;
  const { field, fieldState } = useController({ control, name: 'communityId' });
  // False for an empty value, for a community that is not on the list, and for as long as the list
  // is empty.
  const isOffered = communities.some(({ id }) => id === field.value);
  // With a and b on offer, a wantedId of b gives b, and an unknown or absent one gives a. An empty
  // list gives undefined.
  const usual = communities.find(({ id }) => id === wantedId) ?? communities[0];
  const usualId = usual?.id;
  // It depends on the id and not on the community object, so a reloaded catalog with the same ids
  // does not set it off. A choice that is still offered is left alone, and with an empty list the
  // old value stays. Validation has to be asked for, because a value set from code does not run it
  // by itself, and the publish button depends on the result.
  useEffect(() => {
    if (!isOffered && usualId) setValue('communityId', usualId, { shouldValidate: true });
  }, [isOffered, usualId, setValue]);

  // Whatever is neither 'loading' nor 'ready' gets the button to load again. The empty notice
  // comes after that test, so a failed load is not mistaken for a lack of communities.
  const view = queryView(catalog);
  return (
    <View className="gap-3">
      <View>
        <Typography className="text-base" role="heading" weight="semibold">
          {_('TfM-N7' /* Post in */)}
        </Typography>
        <Typography className="text-xs text-muted-foreground">
          {_('h_oiyv' /* Your post will appear in the community you choose */)}
        </Typography>
      </View>
      {view === 'loading' ? (
        <View className="items-start py-4">
          <Spinner size="sm" />
        </View>
      ) : view !== 'ready' ? (
        <Button onPress={() => void catalog.refetch()} variant="secondary">
          <Icon as={ArrowClockwiseIcon} />
          <ButtonLabel>{_('MFeFsB' /* Couldn't load communities */)}</ButtonLabel>
        </Button>
      ) : communities.length === 0 ? (
        <Typography className="text-sm text-muted-foreground">
          {_('b_hGki' /* No communities are open for posts right now */)}
        </Typography>
      ) : (
        <ScrollView
          className="-mx-4"
          contentContainerClassName="gap-2 px-4"
          horizontal
          keyboardShouldPersistTaps="handled"
          role="radiogroup"
          showsHorizontalScrollIndicator={false}
        >
          {communities.map((community) => (
            <CommunityChoice
              key={community.id}
              community={community}
              onPress={() => field.onChange(community.id)}
              selected={community.id === field.value}
            />
          ))}
        </ScrollView>
      )}
      {fieldState.error && (
        <Typography aria-live="polite" className="text-xs text-on-danger-soft">
          {fieldState.error.message}
        </Typography>
      )}
    </View>
  );
}

type CommunityChoiceProps = {
  community: GalleryCommunity;
  selected: boolean;
  onPress: () => void;
};

/**
 * Holds no state: selected is worked out from the form's value, so changing one card changes the
 * other too. The selection is marked by border, background and a different icon, not by colour
 * alone. A screen reader hears the title as the label, without the subtitle.
 */
function CommunityChoice({ community, selected, onPress }: CommunityChoiceProps) {
  const { title, subtitle } = community;
  return (
    <Pressable
      {...ariaState({ checked: selected })}
      accessibilityLabel={title}
      className={cn(
        'w-40 gap-2 rounded-card-compact border border-border bg-card p-3 active:opacity-pressed',
        selected && 'border-stroke-selected-brand bg-primary/10',
      )}
      onPress={onPress}
      role="radio"
    >
      <View
        className={cn(
          'size-8 items-center justify-center rounded-full',
          selected ? 'bg-primary' : 'bg-muted-surface',
        )}
      >
        <Icon
          as={selected ? CheckIcon : UsersIcon}
          className={selected ? 'text-primary-foreground' : 'text-muted-foreground'}
          size={16}
          weight={selected ? 'bold' : 'regular'}
        />
      </View>
      <View>
        <Typography className="text-sm" numberOfLines={1} weight="bold">
          {title}
        </Typography>
        {subtitle ? (
          <Typography className="text-xs text-muted-foreground" numberOfLines={2}>
            {subtitle}
          </Typography>
        ) : null}
      </View>
    </Pressable>
  );
}
