import { useLingui } from '@lingui/react';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { UserAvatar } from '@/components/ui/avatar';
import { EmptyState } from '@/components/ui/empty-state';
import { FilterChip } from '@/components/ui/filter-chip';
import { Typography } from '@/components/ui/typography';
import {
  type LibraryAvatar,
  useAvatarLibrary,
  useUserProfile,
} from '@/features/people/own-profile';
import { apiErrorMessage, extractApiErrorCode } from '@/lib/api-errors';

import { AvatarGrid, AvatarGridSkeleton } from './avatar-grid';
import { pictureFailure, useSaveAndLeave } from './save-and-leave';
import { ProfileFieldEditShell } from './profile-field-edit-shell';
import { useChangeDefaultAvatar, useUploadAvatar } from './mutations';
import { UploadRow } from './upload-row';
import { usePhotoUpload } from './use-photo-upload';

const GONE = ['INVALID_PARAMS', 'AVATAR_UNAVAILABLE'];

export function ProfileEditAvatarScreen() {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const profile = useUserProfile();
  const library = useAvatarLibrary();
  const current = profile.data?.image;
  const allSeries = library.data?.series ?? [];
  const currentSeries = allSeries.find(({ avatars }) => avatars.some(({ url }) => url === current));

  const [pending, setPending] = useState<LibraryAvatar | null>(null);
  const [activeKey, setActiveKey] = useState<string>();
  const isLoading = library.isPending || profile.isPending;
  // Where the user's picture is from; once shown, it changes only with the user's choice.
  const firstKey = (currentSeries ?? allSeries[0])?.key;
  if (activeKey === undefined && !isLoading && firstKey !== undefined) setActiveKey(firstKey);
  const shown = allSeries.find(({ key }) => key === activeKey) ?? allSeries[0];

  const change = useChangeDefaultAvatar();
  const upload = useUploadAvatar();
  const photo = usePhotoUpload([1, 1], upload.mutateAsync);
  const saveAndLeave = useSaveAndLeave();
  const isBusy = change.isPending || photo.isUploading;
  const success = _('nfyRzl' /* Avatar updated */);
  const save = () => {
    if (!pending || isBusy) return;
    void saveAndLeave(() => change.mutateAsync(pending.id), {
      success,
      explain: (error) => {
        if (!GONE.includes(extractApiErrorCode(error) ?? '')) {
          return apiErrorMessage(error, _('3liNIA' /* Failed to update avatar */));
        }
        setPending(null);
        void library.refetch();
        return _('AsHM6O' /* This avatar is no longer available. … */);
      },
    });
  };
  const uploadPhoto = () =>
    photo.pickAndUpload((upload) =>
      saveAndLeave(upload, {
        success,
        explain: (error) => pictureFailure(error, _('1qUNVa' /* Avatar upload failed */)),
      }),
    );
  return (
    <ProfileFieldEditShell
      canSave={pending !== null && !isBusy}
      isSaving={change.isPending}
      onSave={save}
      title={_('ztU-EV' /* Change avatar */)}
    >
      <Preview
        isPending={pending !== null}
        subtitle={pending ? shown?.name : currentSeries?.name}
        uri={pending?.url ?? current}
      />
      <View className="gap-row-gap px-page-gutter pb-row-gap">
        <UploadRow
          disabled={isBusy}
          icon={ImageIcon}
          isUploading={photo.isUploading}
          onPress={uploadPhoto}
          subtitle={_('2O31XB' /* Crop it to an avatar after picking */)}
          title={_('O-2j4L' /* Upload your own photo */)}
        />
        {!isLoading && allSeries.length > 0 && (
          <View className="flex-row flex-wrap gap-2">
            {allSeries.map(({ key, name }) => (
              <FilterChip
                key={key}
                label={name}
                onPress={() => setActiveKey(key)}
                selected={key === shown?.key}
              />
            ))}
          </View>
        )}
      </View>
      <ScrollView
        className="flex-1"
        contentContainerClassName="grow px-page-gutter"
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
        showsVerticalScrollIndicator={false}
      >
        {isLoading ? (
          <AvatarGridSkeleton />
        ) : shown ? (
          <AvatarGrid
            isMarked={({ id, url }) => (pending ? id === pending.id : url === current)}
            onChoose={setPending}
            series={shown}
          />
        ) : (
          <EmptyState
            icon={ImagesIcon}
            title={_('aJokLF' /* No avatars to choose from right now */)}
          />
        )}
      </ScrollView>
    </ProfileFieldEditShell>
  );
}

type PreviewProps = { uri?: string | null; isPending: boolean; subtitle?: string };

function Preview({ uri, isPending, subtitle }: PreviewProps) {
  const { _ } = useLingui();
  const caption = !subtitle
    ? _('WuL9jx' /* Choose an avatar you like */)
    : isPending
      ? _('Pu3ZtJ' /* From “{subtitle}”. … */, { subtitle })
      : _('Ynkoe_' /* Your avatar is from “{subtitle}” */, { subtitle });
  return (
    <View className="items-center gap-3 py-4">
      <View className="rounded-full border-2 border-stroke-selected-brand p-1">
        <UserAvatar
          alt={_('CI21ZD' /* Avatar preview */)}
          className="size-24"
          fallbackVariant="person"
          imageDelivery="thumbnail"
          uri={uri}
        />
      </View>
      <Typography align="center" color="muted" type="body-sm">
        {caption}
      </Typography>
    </View>
  );
}
