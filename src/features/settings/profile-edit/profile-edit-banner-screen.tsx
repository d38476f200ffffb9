import { useLingui } from '@lingui/react';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import { useUserProfile } from '@/features/people/own-profile';

import { SETTINGS_CARD } from '../settings-page';
import { pictureFailure, useSaveAndLeave } from './save-and-leave';
import { ProfileFieldEditShell } from './profile-field-edit-shell';
import { useUploadProfileBanner } from './mutations';
import { UploadRow } from './upload-row';
import { usePhotoUpload } from './use-photo-upload';

export function ProfileEditBannerScreen() {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const banner = useUserProfile().data?.galleryBanner;
  const upload = useUploadProfileBanner();
  const photo = usePhotoUpload([3, 1], upload.mutateAsync);
  const saveAndLeave = useSaveAndLeave();
  const uploadPhoto = () =>
    photo.pickAndUpload((upload) =>
      saveAndLeave(upload, {
        success: _('z9xroS' /* Banner updated */),
        explain: (error) => pictureFailure(error, _('poAGIk' /* Banner upload failed */)),
      }),
    );
  return (
    <ProfileFieldEditShell hideSave title={_('f8io_Z' /* Profile banner */)}>
      <ScrollView
        contentContainerClassName="gap-row-gap px-page-gutter pt-2"
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
        showsVerticalScrollIndicator={false}
      >
        <Typography className="px-1 text-sm" role="heading" weight="semibold">
          {_('FSDLpA' /* Current background */)}
        </Typography>
        <View className={cn(SETTINGS_CARD, 'aspect-banner w-full')} testID="profile-banner-preview">
          {banner ? (
            <Image
              className="size-full"
              fallback={<EmptyBannerPreview />}
              imageDelivery="detail"
              source={banner}
            />
          ) : (
            <EmptyBannerPreview />
          )}
        </View>
        <UploadRow
          disabled={photo.isUploading}
          icon={ImagesIcon}
          isUploading={photo.isUploading}
          onPress={uploadPhoto}
          subtitle={_('cYZqZk' /* Crop it to 3:1 after picking */)}
          title={_('a_OsqV' /* Choose a banner photo */)}
        />
      </ScrollView>
    </ProfileFieldEditShell>
  );
}

function EmptyBannerPreview() {
  const { _ } = useLingui();
  return (
    <View className="flex-1 items-center justify-center gap-2">
      <Icon as={ImageIcon} className="text-muted-foreground" size={32} />
      <Typography color="muted" type="body-sm">
        {_('N1nRw-' /* No banner yet */)}
      </Typography>
    </View>
  );
}
