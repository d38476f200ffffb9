/*
 * Draws the picked images of a post as a grid, with a count, a remove button on each picture and a
 * tile for adding more. It keeps no list of its own: presses go out through `add` and `remove`,
 * and what they change has to come back through `held`.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { AddPhotoTile, PhotoGrid, PhotoTile } from '@/components/ui/photo-grid';
import { Typography } from '@/components/ui/typography';

import { MOST_POST_IMAGES, type PickedPostImage } from './picked-images';

type PostImagesProps = {
  held: readonly PickedPostImage[];
  add: () => void;
  /**
   * Takes the id and not the place, since the places of later images move up when one goes.
   */
  remove: (id: string) => void;
  /**
   * Stops adding and removing alike, while the pictures stay in view.
   */
  disabled: boolean;
};

export function PostImages({ held, add, remove, disabled }: PostImagesProps) {
  const { _ } = useLingui();
  const title = _('t5JJx-' /* Images */);
  return (
    <View className="gap-3">
      <View className="flex-row items-baseline justify-between">
        <View>
          <Typography className="text-base" role="heading" weight="semibold">
            {title}
          </Typography>
          <Typography className="text-xs text-muted-foreground">
            {_('g9JCA4' /* Optional */)}
          </Typography>
        </View>
        <Typography className="text-xs text-tertiary-foreground">
          {`${held.length} / ${MOST_POST_IMAGES}`}
        </Typography>
      </View>
      <PhotoGrid>
        {held.map(({ id, uri }, index) => (
          <PhotoTile
            key={id}
            accessibilityLabel={`${title} ${index + 1}`}
            isRemoveDisabled={disabled}
            onRemove={() => remove(id)}
            removeLabel={_('L0qcuw' /* Remove image */)}
            source={uri}
          />
        ))}
        {held.length < MOST_POST_IMAGES && (
          <AddPhotoTile disabled={disabled} label={_('dGE3bB' /* Add photo */)} onPress={add} />
        )}
      </PhotoGrid>
    </View>
  );
}
