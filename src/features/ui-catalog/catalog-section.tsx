/*
 * Two layout pieces for the catalogue's pages. CatalogSection sets a number, heading and
 * description above a panel that holds the samples; ControlRow sets a label beside a single
 * control.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';

type CatalogSectionProps = {
  /** Two digits. */
  index: string;
  title: string;
  description: string;
  children: ReactNode;
};

/**
 * The index is text, so that "01" keeps its leading zero. It is shown as given and not checked, so
 * the numbering is up to the caller.
 */
export function CatalogSection({ index, title, description, children }: CatalogSectionProps) {
  return (
    <View className="gap-3">
      <View className="flex-row gap-3">
        <Typography className="mt-1 text-primary" type="body-xs" weight="bold">
          {index}
        </Typography>
        <View className="flex-1">
          <Typography className="text-lg text-foreground" role="heading" weight="bold">
            {title}
          </Typography>
          <Typography className="text-xs-prose" color="muted" type="body-xs">
            {description}
          </Typography>
        </View>
      </View>
      <Panel className="gap-4">{children}</Panel>
    </View>
  );
}

type ControlRowProps = { label: string; description?: string; children: ReactNode };

/**
 * The label's side takes all the spare width, which pushes the control to the far edge. Without a
 * description the label stands alone, centred against the control, and the row keeps its minimum
 * height.
 */
export function ControlRow({ label, description, children }: ControlRowProps) {
  return (
    <View className="min-h-12 flex-row items-center gap-3">
      <View className="flex-1">
        <Typography type="body-sm" weight="medium">
          {label}
        </Typography>
        {description && (
          <Typography color="muted" type="body-xs">
            {description}
          </Typography>
        )}
      </View>
      {children}
    </View>
  );
}
