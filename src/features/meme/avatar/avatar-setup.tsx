import { useLingui } from '@lingui/react';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { Pressable, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Panel } from '@/components/ui/panel';
import { PillAction } from '@/components/ui/pill-action';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

type AvatarSetupProps = {
  code: string;
  name: string | null | undefined;
  /** Absent while there is nothing to choose from. */
  onChangeCode: (() => void) | undefined;
  photo: string | null;
  isPreparing: boolean;
  onPickPhoto: () => void;
  isStarting: boolean;
  onStart: () => void;
};

/** Whose avatar it will be: a type and a photo. */
export function AvatarSetup({
  code,
  name,
  onChangeCode,
  photo,
  isPreparing,
  onPickPhoto,
  isStarting,
  onStart,
}: AvatarSetupProps) {
  const { _ } = useLingui();
  return (
    <View className="gap-4">
      <Panel className="flex-row items-center gap-3">
        <View className="flex-1">
          <Typography color="muted" type="body-xs">
            {_('0YDRBo' /* Personality */)}
          </Typography>
          <Typography
            adjustsFontSizeToFit
            className="text-4xl font-black"
            numberOfLines={1}
            weight="bold"
          >
            {code}
          </Typography>
          {name ? (
            <Typography className="text-content-brand" type="body-sm" weight="semibold">
              {name}
            </Typography>
          ) : null}
        </View>
        {onChangeCode && <PillAction onPress={onChangeCode}>{_('ElA4dn' /* Change */)}</PillAction>}
      </Panel>

      {photo ? (
        <Panel className="items-center gap-4">
          <Image
            accessibilityLabel={_('UVthcY' /* The photo you chose */)}
            className="size-60 rounded-card-compact"
            imageDelivery="source"
            source={photo}
          />
          <PillAction onPress={onPickPhoto} pending={isPreparing}>
            {_('dQGqEI' /* Change photo */)}
          </PillAction>
        </Panel>
      ) : (
        <Pressable
          accessibilityLabel={_('HhlUsN' /* Choose a photo */)}
          className="min-h-60 items-center justify-center gap-3 rounded-card border border-dashed border-input bg-card p-panel-inset active:opacity-pressed"
          disabled={isPreparing}
          onPress={onPickPhoto}
          role="button"
        >
          {isPreparing ? (
            <Spinner />
          ) : (
            <>
              <View className="size-14 items-center justify-center rounded-card-compact bg-muted-surface">
                <Icon as={ImagesIcon} size={26} />
              </View>
              <View className="items-center gap-1">
                <Typography weight="semibold">{_('HhlUsN' /* Choose a photo */)}</Typography>
                <Typography align="center" color="muted" type="body-sm">
                  {_('7UACDh' /* A clear, front-facing photo works best */)}
                </Typography>
              </View>
            </>
          )}
        </Pressable>
      )}

      <View className="gap-2">
        <Button
          disabled={!photo || !code || isPreparing}
          onPress={onStart}
          pending={isStarting}
          size="lg"
          variant="primary"
        >
          {_('TElV8j' /* Draw my avatar */)}
        </Button>
        <Typography align="center" color="muted" type="body-xs">
          {_('h7mmAi' /* Your photo is only used to draw this avatar */)}
        </Typography>
      </View>
    </View>
  );
}
