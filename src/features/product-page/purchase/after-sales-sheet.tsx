import { Trans, useLingui } from '@lingui/react';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { ClipboardTextIcon } from 'phosphor-react-native/src/icons/ClipboardText';
import { CubeIcon } from 'phosphor-react-native/src/icons/Cube';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { PaletteIcon } from 'phosphor-react-native/src/icons/Palette';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';

type AfterSalesSheetProps = { visible: boolean; onClose: () => void };

/** What the shop takes care of after a purchase, to read before it. */
export function AfterSalesSheet({ visible, onClose }: AfterSalesSheetProps) {
  const { _ } = useLingui();
  const title = _('1kOMs1' /* After-sales */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      bottomSpacing={0}
      onClose={onClose}
      snapPoint="85%"
      visible={visible}
    >
      <SheetHeader align="center" onClose={onClose} title={title} />
      <BottomSheetScrollView contentContainerClassName="gap-row-gap px-panel-inset">
        <Policy />
        <Typography
          align="center"
          className="pt-2 pb-6 text-xs text-muted-foreground opacity-50"
          aria-hidden
        >
          — Parvelo —
        </Typography>
      </BottomSheetScrollView>
    </BottomSheet>
  );
}

function Policy() {
  const { _ } = useLingui();
  return (
    <>
      <View className="gap-2 rounded-card-compact bg-brand-soft p-panel-inset">
        <Paragraph>
          <Trans
            id="bFPHFw" /* Every item is <0>printed for you …</0> */
            components={{ 0: <Text className="font-semibold text-foreground" /> }}
          />
        </Paragraph>
        <Typography className="text-sm" weight="semibold">
          {_('b_evYa' /* If something is wrong with it, we'll make it right */)}
        </Typography>
      </View>

      <InfoCard icon={CheckCircleIcon} title={_('CtwYyE' /* What we put right */)} tone="success">
        <PolicyItem
          desc={_('YJQ4Re' /* The package never arrived, or … damaged … */)}
          title={_('2PJgCK' /* Lost or damaged on the way */)}
        />
        <Divider />
        <PolicyItem
          desc={_('jdBHea' /* The print peels off … */)}
          title={_('IcpcTr' /* Production faults */)}
        />
        <Divider />
        <PolicyItem
          desc={_('8KhoOG' /* The wrong product, color or size, … */)}
          title={_('JDC4Zn' /* Not what you ordered */)}
        />
        <Callout>{_('7lDgV8' /* In any of these cases, contact support … */)}</Callout>
      </InfoCard>

      <InfoCard icon={InfoIcon} title={_('SVaplO' /* Limits of custom products */)} tone="warning">
        <Paragraph>{_('gOdiAZ' /* Each item is made for one order … */)}</Paragraph>
        <BulletItem emphasized>
          {_('4l5Dcr' /* Once production has begun, an order can't be cancelled */)}
        </BulletItem>
        <BulletItem emphasized>
          {_('5ls7lA' /* The 7-day no-questions-asked return doesn't cover custom items */)}
        </BulletItem>
        <BulletItem emphasized>
          {_('LNPTBK' /* A size or color chosen by mistake can't be returned or exchanged */)}
        </BulletItem>
        <Callout>{_('iBarlZ' /* Before you order, check the design, … */)}</Callout>
      </InfoCard>

      <InfoCard icon={PaletteIcon} title={_('X_XSGa' /* Normal print variations */)} tone="info">
        <Paragraph>
          {_('Ax4J5h' /* These come with printing and are within accepted tolerances: */)}
        </Paragraph>
        <PolicyItem
          desc={_('810kgd' /* The estimated shipping date can shift a little with production */)}
          title={_('phb-qa' /* Shipping date */)}
        />
        <Divider />
        <PolicyItem
          desc={_('rsj2pE' /* Colors on fabric look slightly different … */)}
          title={_('u1y_y4' /* Colors */)}
        />
        <Divider />
        <PolicyItem
          desc={_('-bTGyM' /* The edges of a design may be trimmed slightly, … */)}
          title={_('IJDa8c' /* Edges */)}
        />
        <Divider />
        <PolicyItem
          desc={_('m4wMVg' /* The print can sit slightly higher, … */)}
          title={_('yYJjnB' /* Position */)}
        />
        <Divider />
        <PolicyItem
          desc={_('yBk3qD' /* An order whose design breaks the content rules can't be shipped */)}
          title={_('Besp1A' /* Content rules */)}
        />
      </InfoCard>

      <InfoCard icon={CubeIcon} title={_('IdAF3E' /* Returned packages */)} tone="neutral">
        <PolicyItem
          desc={
            <Trans
              id="Ed-IHd"
              /* … we can send it again. <0>You pay the shipping fee …</0> */ components={EMPHASIS}
            />
          }
          title={_('eGuhh9' /* Couldn't be delivered */)}
        />
        <Divider />
        <PolicyItem
          desc={
            <Trans id="MnRqlc" /* … <0>sending it again is free</0>. */ components={EMPHASIS} />
          }
          title={_('lcL6Sc' /* Our mistake */)}
        />
      </InfoCard>

      <InfoCard icon={ClipboardTextIcon} title={_('Dbrli4' /* How to get help */)} tone="info">
        <StepItem
          desc={_('WkYROF' /* Show the problem, the packaging and the shipping label */)}
          step={1}
          title={_('tiwJKh' /* Take photos */)}
        />
        <StepItem
          desc={_('gqHjf5' /* Open the order, tap “Refund this order” and add the photos */)}
          step={2}
          title={_('aGeRLL' /* Contact support */)}
        />
        <StepItem
          desc={_('Ef5zMZ' /* We handle requests within our standard … */)}
          step={3}
          title={_('SBKp1h' /* Wait for our reply */)}
        />
      </InfoCard>
    </>
  );
}

const EMPHASIS = { 0: <Text className="font-medium text-foreground" /> };

const Paragraph = ({ children }: { children: ReactNode }) => (
  <Typography className="text-xs-prose text-muted-foreground">{children}</Typography>
);

type BulletItemProps = { children: string; emphasized?: boolean };

function BulletItem({ children, emphasized = false }: BulletItemProps) {
  const colour = emphasized ? 'text-foreground' : 'text-muted-foreground';
  return (
    <View className="flex-row">
      <Typography className={cn('w-4 text-xs-prose', colour)}>•</Typography>
      <Typography
        className={cn('flex-1 text-xs-prose', colour)}
        weight={emphasized ? 'medium' : 'normal'}
      >
        {children}
      </Typography>
    </View>
  );
}

const TONES = {
  success: 'text-success',
  warning: 'text-warning',
  info: 'text-info',
  neutral: 'text-muted-foreground',
} as const;

type InfoCardProps = {
  icon: IconGlyph;
  tone: keyof typeof TONES;
  title: string;
  children: ReactNode;
};

const InfoCard = ({ icon, tone, title, children }: InfoCardProps) => (
  <View className="gap-2 rounded-card-compact bg-muted-surface/50 p-panel-inset">
    <View className="flex-row items-center gap-2 pb-1">
      <Icon as={icon} className={TONES[tone]} size={16} weight="fill" />
      <Typography className="shrink text-sm" role="heading" weight="semibold">
        {title}
      </Typography>
    </View>
    {children}
  </View>
);

const PolicyItem = ({ title, desc }: { title: string; desc: ReactNode }) => (
  <View className="gap-0.5">
    <Typography className="text-sm" weight="medium">
      {title}
    </Typography>
    <Paragraph>{desc}</Paragraph>
  </View>
);

const Divider = () => <View className="my-1 h-px bg-border/60" />;

const Callout = ({ children }: { children: string }) => (
  <View className="mt-1 border-t border-border/60 pt-3">
    <Typography className="text-xs-prose" weight="medium">
      {children}
    </Typography>
  </View>
);

type StepItemProps = { step: number; title: string; desc: string };

const StepItem = ({ step, title, desc }: StepItemProps) => (
  <View className="flex-row gap-3 py-1">
    <View className="size-7 items-center justify-center rounded-full bg-primary/10">
      <Typography className="text-sm text-primary" weight="bold">
        {step}
      </Typography>
    </View>
    <View className="flex-1 gap-0.5 pt-0.5">
      <Typography className="text-sm" weight="semibold">
        {title}
      </Typography>
      <Paragraph>{desc}</Paragraph>
    </View>
  </View>
);
