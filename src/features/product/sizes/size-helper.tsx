import { useLingui } from '@lingui/react';
import { CaretDownIcon } from 'phosphor-react-native/src/icons/CaretDown';
import { CaretUpIcon } from 'phosphor-react-native/src/icons/CaretUp';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';

import type { SizeTable } from '../data/size-table';
import { BodyInfoEditor } from './body-info-modal';
import { BodyInfoLink, RecommendedSize } from './size-advice';
import {
  hasSizeRecommendationData,
  hasSizeTableData,
  measurementOf,
  useRecommendedSize,
} from './size-table';

/** Rows of the folded table. */
const FIRST_ROWS = 3;

type SizeHelperProps = {
  screenWidth: number;
  sizeTable: SizeTable | null | undefined;
  defaultExpanded?: boolean;
};

/** The measurements of each size, and which of them fits the shopper. */
export function SizeHelper({ screenWidth, sizeTable, defaultExpanded = false }: SizeHelperProps) {
  const { _ } = useLingui();
  const [isEditing, setIsEditing] = useState(false);
  const recommendedSize = useRecommendedSize(sizeTable);
  if (!hasSizeTableData(sizeTable)) return null;
  const canRecommend = hasSizeRecommendationData(sizeTable);
  return (
    <View className="gap-3 p-panel-inset">
      <View className="flex-row flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <Typography className="text-base" role="heading" weight="semibold">
          {_('UHSt_o' /* Size guide */)}
          <Typography className="text-xs" color="muted">
            {'  '}
            {_('zIHpAU' /* For reference */)}
          </Typography>
        </Typography>
        {canRecommend && (
          <BodyInfoLink
            invitation={_('1P7KBa' /* Enter body measurements */)}
            onPress={() => setIsEditing(true)}
          />
        )}
      </View>
      {recommendedSize && <RecommendedSize size={recommendedSize} />}
      <Measurements
        defaultExpanded={defaultExpanded}
        recommendedSize={recommendedSize}
        sizeInfo={sizeTable.sizeInfo}
      />
      {canRecommend && (
        <BodyInfoEditor
          onClose={() => setIsEditing(false)}
          screenWidth={screenWidth}
          visible={isEditing}
        />
      )}
    </View>
  );
}

type MeasurementsProps = {
  sizeInfo: SizeTable['sizeInfo'];
  recommendedSize: string | null;
  defaultExpanded: boolean;
};

function Measurements({ sizeInfo, recommendedSize, defaultExpanded }: MeasurementsProps) {
  const { _ } = useLingui();
  const { headers, data } = sizeInfo;
  const recommended = data.findIndex(({ size }) => recommendedSize && size === recommendedSize);
  const [isExpanded, setIsExpanded] = useState(defaultExpanded);
  const [lastRecommendedSize, setLastRecommendedSize] = useState(recommendedSize);
  if (recommendedSize !== lastRecommendedSize) {
    setLastRecommendedSize(recommendedSize);
    if (recommended >= FIRST_ROWS) setIsExpanded(true);
  }
  return (
    <Panel compact className="overflow-hidden p-0">
      <View className="flex-row bg-muted-surface">
        {headers.map((header, column) => (
          <Cell isStrong={column === 0} key={column}>
            {header}
          </Cell>
        ))}
      </View>
      {data.slice(0, isExpanded ? undefined : FIRST_ROWS).map((row, index) => {
        const isRecommended = index === recommended;
        return (
          <View
            aria-selected={isRecommended}
            className={cn(
              'flex-row',
              index % 2 === 1 && 'bg-muted-surface/40',
              isRecommended && 'bg-surface-selected-brand',
            )}
            key={index}
          >
            {headers.map((header, column) => (
              <Cell isRecommended={isRecommended} isStrong={column === 0} key={column}>
                {measurementOf(row, header)}
              </Cell>
            ))}
          </View>
        );
      })}
      {data.length > FIRST_ROWS && (
        <Pressable
          aria-expanded={isExpanded}
          className="min-h-12 flex-row items-center justify-center gap-1 border-t border-border active:bg-surface-pressed"
          onPress={() => setIsExpanded(!isExpanded)}
          role="button"
          testID="size-table-toggle"
        >
          <Typography className="text-sm" color="muted">
            {isExpanded
              ? _('JmYdAN' /* Collapse */)
              : _('YTrik5' /* Show all {sizeCount} sizes */, { sizeCount: data.length })}
          </Typography>
          <Icon
            as={isExpanded ? CaretUpIcon : CaretDownIcon}
            className="text-muted-foreground"
            size={14}
          />
        </Pressable>
      )}
    </Panel>
  );
}

type CellProps = { children: string | number; isStrong: boolean; isRecommended?: boolean };

function Cell({ children, isStrong, isRecommended = false }: CellProps) {
  const usualWeight = isStrong ? 'semibold' : 'normal';
  return (
    <Typography
      align="center"
      className={cn('flex-1 px-1 py-2.5 text-xs-meta', isRecommended && 'text-content-brand')}
      weight={isRecommended ? (isStrong ? 'bold' : 'semibold') : usualWeight}
    >
      {children}
    </Typography>
  );
}
