import { useLingui } from '@lingui/react';
import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

import { useSizeTable } from '@/features/product/data/queries';
import type { BodyInfo } from '@/features/product/sizes/body-info-store';
import { hasSizeTableData, measurementOf } from '@/features/product/sizes/size-table';

/** Sizes by height and weight, and the measurements of the garment. */
export function SizeReferenceTable({ clothingType }: { clothingType: string }) {
  const { _ } = useLingui();
  const { data: table } = useSizeTable(clothingType);
  const [gender, setGender] = useState<BodyInfo['gender']>('female');
  if (!hasSizeTableData(table)) return null;
  const { headers, data } = table.sizeInfo;
  const grid = table.suggestion?.[gender];
  const genderLabel = gender === 'female' ? _('N-UKNS' /* Female */) : _('pkTYVP' /* Male */);
  const genders = [
    { value: 'female', label: _('OGaEQN' /* Women */) },
    { value: 'male', label: _('XSJ_zL' /* Men */) },
  ] as const;
  return (
    <View className="gap-3 pt-6">
      <View className="flex-row items-center justify-between gap-2">
        <Typography className="shrink text-sm" role="heading" weight="semibold">
          {_('ypPGgu' /* Size chart */)}
        </Typography>
        <View className="flex-row rounded-full bg-muted-surface p-0.5" role="radiogroup">
          {genders.map(({ value, label }) => (
            <Pressable
              aria-checked={value === gender}
              className={cn('rounded-full px-3 py-1', value === gender && 'bg-card')}
              hitSlop={8}
              key={value}
              onPress={() => setGender(value)}
              role="radio"
            >
              <Typography
                className={cn(
                  'text-xs',
                  value === gender ? 'text-content-brand' : 'text-content-secondary',
                )}
                weight={value === gender ? 'semibold' : 'normal'}
              >
                {label}
              </Typography>
            </Pressable>
          ))}
        </View>
      </View>
      <Table
        caption={_('ebY4PT' /* Recommended sizes: {genderLabel} */, { genderLabel })}
        headers={[_('rZip5V' /* Height / weight */), ...(grid?.weightHeaders ?? [])]}
        rows={(grid?.data ?? []).map(({ height, sizes }) => [
          height,
          ...sizes.map((size) => size ?? ''),
        ])}
      />
      <Table
        caption={_('jO5d6W' /* Garment measurements */)}
        headers={headers}
        rows={data.map((row) => headers.map((header) => measurementOf(row, header)))}
      />
    </View>
  );
}

type TableProps = { caption: string; headers: string[]; rows: (string | number)[][] };

const Table = ({ caption, headers, rows }: TableProps) => (
  <View className="gap-1.5">
    <Typography className="text-xs" color="muted">
      {caption}
    </Typography>
    <ScrollView horizontal showsHorizontalScrollIndicator={false}>
      <View className="overflow-hidden rounded-card-tight border border-border">
        <Row className="bg-muted-surface">
          {headers.map((header, column) => (
            <Cell isFirst={column === 0} key={column}>
              {header}
            </Cell>
          ))}
        </Row>
        {rows.map((cells, index) => (
          <Row className={index % 2 === 1 ? 'bg-muted-surface/40' : ''} key={index}>
            {cells.map((cell, column) => (
              <Cell isFirst={column === 0} isStrong={column === 0} key={column}>
                {cell}
              </Cell>
            ))}
          </Row>
        ))}
      </View>
    </ScrollView>
  </View>
);

const Row = ({ className, children }: { className: string; children: ReactNode }) => (
  <View className={cn('flex-row items-center', className)}>{children}</View>
);

type CellProps = { children: string | number; isFirst: boolean; isStrong?: boolean };

const Cell = ({ children, isFirst, isStrong = false }: CellProps) => (
  <Typography
    align="center"
    className={cn('px-0.5 py-2 text-2xs', isFirst ? 'w-15' : 'w-12.5')}
    weight={isStrong ? 'semibold' : 'normal'}
  >
    {children}
  </Typography>
);
