import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import { NotePencilIcon } from 'phosphor-react-native/src/icons/NotePencil';
import { TShirtIcon } from 'phosphor-react-native/src/icons/TShirt';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Panel } from '@/components/ui/panel';
import { ShareIcon } from '@/components/ui/share-icon';
import { Spinner } from '@/components/ui/spinner';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import type { ArtworkExportResult } from '@/features/creation/creation-session-store';
import { ProductGridCard, ProductGridCardSkeleton } from '@/features/product/product-grid-card';
import { formatProductCardPrice } from '@/lib/money';
import { useScreenBackButton } from '@/navigation/screen-back-button';

/** Something that the artwork can be printed on. */
export type ArtworkPrintProduct = { slug: string; name: string; price: number; imageUri?: string };

type ArtworkExportedStateProps = {
  result: ArtworkExportResult;
  topInset: number;
  bottomInset: number;
  savedToPhotos: boolean;
  savingToPhotos: boolean;
  printProducts: ArtworkPrintProduct[];
  printProductsLoading: boolean;
  onBack: () => void;
  onShare: () => void;
  onPrint: (slug: string) => void;
  onSaveToPhotos: () => void;
  onRetryAssetSave: () => void;
  savingAsset: boolean;
};

/** The finished picture, and where it can go from here. */
export function ArtworkExportedState({
  result,
  topInset,
  bottomInset,
  savedToPhotos,
  savingToPhotos,
  printProducts,
  printProductsLoading,
  onBack,
  onShare,
  onPrint,
  onSaveToPhotos,
  onRetryAssetSave,
  savingAsset,
}: ArtworkExportedStateProps) {
  const { _ } = useLingui();
  const isInLibrary = result.userAsset !== undefined;
  const status = savedToPhotos
    ? isInLibrary
      ? _('KbnZTd' /* Saved to your photos and library */)
      : _('yayxNj' /* Saved to your photos */)
    : isInLibrary
      ? _('7joMr4' /* Saved to your asset library */)
      : _('Vy8gXy' /* Artwork ready */);
  useScreenBackButton(onBack);
  const { panelInset } = SPACING_TOKENS;
  return (
    <View className="flex-1 bg-surface-grouped" style={{ paddingTop: topInset }}>
      <AppBar>
        <BackAction accessibilityLabel={_('t7FpVe' /* Back to editing */)} onPress={onBack} />
        <View
          className="flex-row items-center justify-center gap-1 px-12"
          pointerEvents="none"
          style={StyleSheet.absoluteFill}
        >
          <View className="size-5 items-center justify-center rounded-full bg-success-soft">
            <Icon as={CheckIcon} className="text-success" size={12} weight="bold" />
          </View>
          <Typography className="shrink text-sm leading-4" numberOfLines={2} weight="semibold">
            {status}
          </Typography>
        </View>
      </AppBar>
      <ScrollView
        contentContainerStyle={{ paddingBottom: Math.max(bottomInset, panelInset) + panelInset }}
      >
        <View className="gap-6 px-page-gutter pt-2">
          <Panel className="gap-3">
            <Image
              accessibilityIgnoresInvertColors
              className="aspect-banner w-full rounded-media bg-media-preview-canvas"
              contentFit="contain"
              imageDelivery="source"
              recyclingKey={result.workFileUri}
              source={result.workFileUri}
            />
            {!savedToPhotos && (
              <Button onPress={onSaveToPhotos} pending={savingToPhotos}>
                <Icon as={DownloadSimpleIcon} />
                <Button.Label>{_('rC4ppx' /* Save to photos */)}</Button.Label>
              </Button>
            )}
            <View className="flex-row gap-2">
              <Button className="flex-1" onPress={onBack} variant="secondary">
                <Icon as={NotePencilIcon} />
                <Button.Label>{_('keZFJN' /* Edit */)}</Button.Label>
              </Button>
              <Button className="flex-1" onPress={onShare} variant="secondary">
                <Icon as={ShareIcon} />
                <Button.Label>{_('HyJh51' /* Share */)}</Button.Label>
              </Button>
            </View>
            {!isInLibrary && (
              <RetryRow
                action={_('YvXpzm' /* Try again */)}
                label={_('0OSLnd' /* Not saved to your asset library */)}
                loading={savingAsset}
                onPress={onRetryAssetSave}
              />
            )}
          </Panel>
          <View className="gap-1">
            <Typography className="text-lg" role="heading" weight="bold">
              {_('Qyyt7h' /* Put it on a product */)}
            </Typography>
            <Typography color="muted" type="body-sm">
              {_(
                '-uGu_W' /* Choose a product, adjust the artwork placement, and preview the print */,
              )}
            </Typography>
          </View>
          {printProductsLoading ? (
            <ProductRows items={[0, 1, 2, 3]} render={(index) => <Skeleton key={index} />} />
          ) : printProducts.length > 0 ? (
            <ProductRows
              items={printProducts.slice(0, 4)}
              render={({ slug, name, price, imageUri }) => (
                <Card key={slug}>
                  <ProductGridCard
                    actionLabel={_('jmPe1t' /* Design */)}
                    id={slug}
                    imageUrl={imageUri}
                    onPress={() => onPrint(slug)}
                    priceLabel={formatProductCardPrice(price)}
                    title={name}
                  />
                </Card>
              )}
            />
          ) : (
            <Panel className="items-center gap-3 p-6">
              <View className="size-12 items-center justify-center rounded-full bg-muted-surface">
                <Icon as={TShirtIcon} className="text-muted-foreground" size={24} />
              </View>
              <Typography align="center" color="muted" type="body-sm">
                {_('TCetNN' /* No products to choose from yet */)}
              </Typography>
            </Panel>
          )}
        </View>
      </ScrollView>
    </View>
  );
}

const Card = ({ children }: { children: React.ReactNode }) => (
  <Panel compact className="flex-1 overflow-hidden p-0">
    {children}
  </Panel>
);
const Skeleton = () => (
  <Card>
    <ProductGridCardSkeleton />
  </Card>
);

/** Two in a row; an odd one leaves the other half empty. */
function ProductRows<Item>({
  items,
  render,
}: {
  items: Item[];
  render: (item: Item) => React.ReactNode;
}) {
  const rows = items.flatMap((_item, index) => (index % 2 ? [] : [items.slice(index, index + 2)]));
  return (
    <View className="gap-3">
      {rows.map((row, index) => (
        <View key={index} className="flex-row gap-grid-gap">
          {row.map(render)}
          {row.length === 1 && <View className="flex-1" />}
        </View>
      ))}
    </View>
  );
}

type RetryRowProps = { label: string; action: string; loading: boolean; onPress: () => void };

const RetryRow = ({ label, action, loading, onPress }: RetryRowProps) => (
  <View className="-mb-3 flex-row items-center justify-between border-t border-border pt-1">
    <Typography className="shrink" color="muted" type="body-xs">
      {label}
    </Typography>
    <Pressable
      {...ariaState({ disabled: loading, busy: loading })}
      accessibilityLabel={action}
      className="min-h-12 flex-row items-center gap-1.5 pl-3 active:opacity-pressed"
      disabled={loading}
      onPress={onPress}
      role="button"
    >
      {loading && <Spinner size="sm" />}
      <Typography className="text-sm text-content-brand" weight="semibold">
        {action}
      </Typography>
    </Pressable>
  </View>
);
