import { useLingui } from '@lingui/react';
import { ImageSquareIcon } from 'phosphor-react-native/src/icons/ImageSquare';
import type { ReactNode } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';

import { DialogDescription, DialogTitle } from '@/components/ui/dialog';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { ClosableDialog } from '../closable-dialog';

type TemplateHelpDialogProps = { open: boolean; onOpenChange: (open: boolean) => void };

/** Tells the two ways to change a prompt. */
export function TemplateHelpDialog({ open, onOpenChange }: TemplateHelpDialogProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const title = _('wy8aoE' /* Two ways to make it yours */);
  return (
    <ClosableDialog
      accessibilityLabel={title}
      closeLabel={_('gYqH0r' /* Close help */)}
      onOpenChange={onOpenChange}
      open={open}
      width={Math.min(window.width - 64, 420)}
    >
      <ScrollView
        alwaysBounceVertical={false}
        className="grow-0"
        contentContainerClassName="gap-4 p-5"
        showsVerticalScrollIndicator={false}
      >
        <View className="gap-1">
          <DialogTitle className="pr-0 text-left font-bold">{title}</DialogTitle>
          <DialogDescription>
            {_('WsOZzA' /* Where a template offers both, you can switch at any time. */)}
          </DialogDescription>
        </View>
        <HelpSection
          hint={_('1tcSOJ' /* Replace specific fields */)}
          title={_('VYIQru' /* Quick edit */)}
        >
          <HelpItem
            description={_('tSDgoQ' /* Pick a suggestion or type your own. */)}
            sample={<HighlightSample>{_('97neYX' /* Theme colors */)}</HighlightSample>}
            title={_('ikk9IG' /* Change a word */)}
          />
          <View className="mx-3 h-px bg-border" />
          <HelpItem
            description={_('ibZqB1' /* Take a photo, or choose one you have. */)}
            sample={<HighlightSample image>{_('O7uaE7' /* Your cat */)}</HighlightSample>}
            title={_('JWQXbW' /* Add an image */)}
          />
        </HelpSection>
        <HelpSection
          hint={_('2xwhZQ' /* Adjust the full prompt */)}
          title={_('O_RZf9' /* Full edit */)}
        >
          <HelpItem
            description={_('sYJUB4' /* The image follows your text word for word. */)}
            sample={
              <Typography className="text-sm" weight="semibold">
                {_('6me6xN' /* Full prompt */)}
              </Typography>
            }
            title={_('wrYI6j' /* Write it all yourself */)}
          />
        </HelpSection>
      </ScrollView>
    </ClosableDialog>
  );
}

type HelpSectionProps = { title: string; hint: string; children: ReactNode };

const HelpSection = ({ title, hint, children }: HelpSectionProps) => (
  <View className="gap-2">
    <View className="flex-row items-baseline gap-2">
      <Typography className="flex-1 text-sm" weight="bold">
        {title}
      </Typography>
      <Typography color="muted" type="body-xs">
        {hint}
      </Typography>
    </View>
    <View className="rounded-card-compact bg-secondary/50">{children}</View>
  </View>
);

type HelpItemProps = { sample: ReactNode; title: string; description: string };

const HelpItem = ({ sample, title, description }: HelpItemProps) => (
  <View className="min-h-20 flex-row items-center gap-3 p-3">
    <View className="w-24 items-start">{sample}</View>
    <View className="flex-1">
      <Typography className="text-sm" weight="bold">
        {title}
      </Typography>
      <Typography className="text-xs-meta" color="muted">
        {description}
      </Typography>
    </View>
  </View>
);

/** A word as the prompt marks it. */
const HighlightSample = ({ image = false, children }: { image?: boolean; children: string }) => (
  <View className="flex-row items-center gap-1">
    <View className="absolute inset-x-0 bottom-0.5 -z-10 h-1.5 bg-primary/25" />
    <Typography className="shrink text-sm text-primary" weight="bold">
      {children}
    </Typography>
    {image && <Icon as={ImageSquareIcon} className="text-primary" size={11} />}
  </View>
);
