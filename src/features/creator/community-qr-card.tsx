import { useLingui } from '@lingui/react';
import { CopyIcon } from 'phosphor-react-native/src/icons/Copy';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { z } from 'zod';

import { Button, ButtonLabel } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Panel } from '@/components/ui/panel';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { openCustomerService } from '@/features/customer-service/customer-service';
import { saveQrAndOpenWeChat } from '@/features/sharing/save-qr';
import { useBusyRun } from '@/lib/one-run';
import { writeClipboard } from '@/platform/clipboard';

const notBlank = z.string().refine((text) => text.trim() !== '');
const communitySchema = z.object({
  label: notBlank,
  imageUrl: notBlank,
  linkUrl: z.string().nullable(),
  contactFallback: z.string().nullable(),
});

/** The way into the creators' group. A record that cannot be read counts as not assigned yet. */
export function CommunityQrCard({ qrcode }: { qrcode: unknown }) {
  const { data: community } = communitySchema.safeParse(qrcode);
  return community ? <Community {...community} /> : <PendingCommunity />;
}

function Frame({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Panel className="mt-8 w-full gap-4">
      <Typography className="text-lg" role="heading" weight="bold">
        {title}
      </Typography>
      {children}
    </Panel>
  );
}

function PendingCommunity() {
  const { _ } = useLingui();
  return (
    <Frame title={_('bGLPfX' /* Finding your community */)}>
      <Typography className="text-sm" color="muted">
        {_(
          '2Tne3L' /* We'll match you to a community within 1-3 business days, or contact support for status now. */,
        )}
      </Typography>
      <Button
        className="w-full"
        onPress={() => openCustomerService({ source: 'other' })}
        variant="secondary"
      >
        <Icon as={CustomerServiceIcon} />
        <ButtonLabel>{_('aGeRLL' /* Contact support */)}</ButtonLabel>
      </Button>
    </Frame>
  );
}

type CommunityProps = Pick<z.infer<typeof communitySchema>, 'imageUrl' | 'contactFallback'>;

function Community({ imageUrl, contactFallback }: CommunityProps) {
  const { _ } = useLingui();
  const [save, isSaving] = useBusyRun(() => saveQrAndOpenWeChat(imageUrl));
  const copyContact = async () => {
    await writeClipboard(contactFallback ?? '');
    showToast(_('yMhBWs' /* Contact copied */));
  };
  const reasons = [
    _('1R3q9_' /* First channel for events, new features and policy updates */),
    _('FVfNdG' /* A place to share experience and encourage each other */),
    _('5pxnzJ' /* Reach out to ops / tech directly when you have questions */),
  ];
  return (
    <Frame title={_('nTzgQu' /* Join the creator community */)}>
      <Typography className="text-sm" color="muted">
        {_(
          '5D0U_n' /* Whether you want to start your shop right away or learn more first, we welcome you to join the official Parvelo creator community. */,
        )}
      </Typography>
      <View className="gap-1.5">
        <Typography className="text-sm" weight="semibold">
          {_('4e1c-a' /* This community is */)}
        </Typography>
        {reasons.map((reason) => (
          <View className="flex-row gap-2" key={reason}>
            <Typography className="text-sm" color="muted">
              ·
            </Typography>
            <Typography className="flex-1 text-sm" color="muted">
              {reason}
            </Typography>
          </View>
        ))}
      </View>
      <View className="self-center rounded-card-compact bg-white p-3">
        <Image
          accessibilityLabel={_('spHWiZ' /* Community QR code */)}
          className="size-44"
          contentFit="contain"
          imageDelivery="source"
          source={imageUrl}
        />
      </View>
      <Button
        className={cn('w-full bg-channel-wechat!', isSaving && 'opacity-60!')}
        onPress={save}
        disabled={isSaving}
      >
        <Icon as={DownloadSimpleIcon} />
        <ButtonLabel>
          {isSaving ? _('aBwR6p' /* Saving… */) : _('k_l0cT' /* Save code and open WeChat */)}
        </ButtonLabel>
      </Button>
      {!!contactFallback && (
        <Pressable
          className="min-h-12 flex-row items-center justify-center gap-1.5 active:opacity-pressed"
          onPress={copyContact}
          role="button"
        >
          <Icon as={CopyIcon} className="text-icon-secondary" size={14} />
          <Typography className="shrink text-sm" color="muted">
            {_('UM5eoc' /* Copy contact: {0} */, { 0: contactFallback })}
          </Typography>
        </Pressable>
      )}
    </Frame>
  );
}
