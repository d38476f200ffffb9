import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { CameraIcon } from 'phosphor-react-native/src/icons/Camera';
import { ClockIcon } from 'phosphor-react-native/src/icons/Clock';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { useState } from 'react';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import type { IconGlyph } from '@/components/ui/icon';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { AddPhotoTile, PhotoGrid, PhotoTile } from '@/components/ui/photo-grid';
import { SheetAction } from '@/components/ui/sheet-action';
import { Typography } from '@/components/ui/typography';

import { afterSalesErrorMessage, needsIdentityRecovery } from '../errors';
import { ErrorState, SheetCancelRow } from '../page-kit';
import type { EvidenceItem, EvidenceSource } from './evidence-queue';
import type { Evidence } from './use-evidence';

type EvidencePickerProps = {
  evidence: Evidence;
  maxImages: number;
  disabled: boolean;
  redirect: string;
};

export function EvidencePicker({ evidence, maxImages, disabled, redirect }: EvidencePickerProps) {
  const { _ } = useLingui();
  const [shownId, setShownId] = useState<string | null>(null);
  const { items, picking, pickerError, cooldown, expired } = evidence;
  const shownIndex = items.findIndex(({ id }) => id === shownId);
  const identityError = [pickerError, ...items.map(({ error }) => error)].find(
    needsIdentityRecovery,
  );
  const isFull = items.length >= maxImages;
  const isBlocked = disabled || picking || isFull || cooldown > 0 || identityError !== undefined;
  const messageOf = (item: EvidenceItem) =>
    expired(item)
      ? _('Meowt8' /* It has expired. Tap it to upload again. */)
      : item.status === 'failed' && afterSalesErrorMessage(item.error);

  return (
    <View className="gap-2">
      <View className="flex-row items-baseline justify-between gap-3">
        <Typography className="shrink" color="muted" type="body-sm">
          {_('kZOEWu' /* Add images that explain your request */)}
        </Typography>
        <Typography
          accessibilityLabel={_('KmaOyq' /* {count} of {max} images added */, {
            count: items.length,
            max: maxImages,
          })}
          aria-live="polite"
          color="muted"
          type="body-xs"
        >
          {items.length}/{maxImages}
        </Typography>
      </View>
      <PhotoGrid>
        {items.map((item, index) => (
          <EvidenceTile
            key={item.id}
            canRetry={!identityError}
            disabled={disabled}
            evidence={evidence}
            item={item}
            onShow={() => setShownId(item.id)}
            position={index + 1}
          />
        ))}
        {!isFull && (
          <AddTile
            blocked={isBlocked}
            onChoose={(source) => void evidence.add(source, maxImages)}
            picking={picking}
          />
        )}
      </PhotoGrid>
      {picking && isFull && <Note>{_('r7L6M7' /* You've reached the image limit */)}</Note>}
      {identityError ? (
        <ErrorState compact error={identityError} redirect={redirect} retry={() => {}} />
      ) : (
        items.map((item, index) => {
          const message = messageOf(item);
          if (!message) return null;
          const values = { position: index + 1, message };
          return (
            <Note isWrong key={item.id}>
              {_('83UA0r' /* Image {position}: {message} */, values)}
            </Note>
          );
        })
      )}
      {cooldown > 0 && (
        <Note>{_('OtuO3V' /* You can upload again in {seconds}s */, { seconds: cooldown })}</Note>
      )}
      {pickerError && !needsIdentityRecovery(pickerError) ? (
        <Note isWrong>{afterSalesErrorMessage(pickerError)}</Note>
      ) : null}
      <Typography className="text-xs" color="muted">
        {_('cY-LK8' /* Images upload by themselves while you write */)}
      </Typography>
      <ImageViewerModal
        cachePolicy="none"
        images={items.map(({ id, uri }) => ({ id, url: uri }))}
        initialIndex={Math.max(0, shownIndex)}
        onClose={() => setShownId(null)}
        visible={shownIndex >= 0}
      />
    </View>
  );
}

const Note = ({ children, isWrong = false }: { children: string; isWrong?: boolean }) => (
  <Typography
    aria-live="polite"
    className={cn('text-xs', isWrong ? 'text-on-danger-soft' : 'text-muted-foreground')}
  >
    {children}
  </Typography>
);

const STATUS = {
  queued: 'iUSDp9' /* Waiting */,
  uploading: 'M4eKIp' /* Uploading */,
  success: 'BJsbqo' /* Uploaded */,
  failed: '4rcqdp' /* Upload failed */,
};

type EvidenceTileProps = {
  evidence: Evidence;
  item: EvidenceItem;
  /** Counted from 1. */
  position: number;
  disabled: boolean;
  canRetry: boolean;
  onShow: () => void;
};

function EvidenceTile(props: EvidenceTileProps) {
  const { evidence, item, position, disabled, canRetry, onShow } = props;
  const { _ } = useLingui();
  const { cooldown } = evidence;
  const hasExpired = evidence.expired(item);
  const isTroubled = hasExpired || item.status === 'failed';
  const isRetryable = isTroubled && canRetry;
  const isWaiting = item.status === 'queued';
  const isDone = item.status === 'success' && !isTroubled;
  const status = hasExpired ? _('ZKJ6po' /* Expired */) : _(STATUS[item.status]);
  return (
    <PhotoTile
      accessibilityHint={
        isRetryable
          ? _('Sbh0Tf' /* Uploads this image once more */)
          : _('yIEKMx' /* Opens the full image */)
      }
      accessibilityLabel={
        isRetryable
          ? _('JNGBYy' /* Upload image {position} again */, { position })
          : _('7hN4v_' /* Preview evidence image {position} */, { position })
      }
      busy={isWaiting || item.status === 'uploading'}
      cachePolicy="none"
      disabled={isRetryable && (disabled || cooldown > 0)}
      isRemoveDisabled={disabled}
      onPress={isRetryable ? () => evidence.retry(item.id) : onShow}
      onRemove={() => evidence.remove(item.id)}
      recyclingKey={item.id}
      removeLabel={_('OwMOkD' /* Remove image {position} */, { position })}
      source={item.uri}
      status={
        isRetryable && cooldown === 0 ? _('dBslpm' /* Tap to retry */) : isDone ? undefined : status
      }
      statusIcon={isTroubled ? ArrowClockwiseIcon : isWaiting ? ClockIcon : undefined}
    />
  );
}

type AddTileProps = {
  blocked: boolean;
  picking: boolean;
  onChoose: (source: EvidenceSource) => void;
};

/** The camera and the photo picker open once the sheet that offers them is gone. */
function AddTile({ blocked, picking, onChoose }: AddTileProps) {
  const { _ } = useLingui();
  const [sheet, setSheet] = useState<'closed' | 'open' | 'closing'>('closed');
  const [chosen, setChosen] = useState<EvidenceSource | null>(null);
  const isOpen = sheet === 'open';
  const addLabel = _('dGE3bB' /* Add photo */);
  const close = (source: EvidenceSource | null) => {
    setChosen(source);
    setSheet('closing');
  };
  const finish = () => {
    setSheet('closed');
    setChosen(null);
    if (chosen && !blocked) onChoose(chosen);
  };
  const sources: [EvidenceSource, IconGlyph, string][] = [
    ['album', ImagesIcon, _('2yUpUq' /* Choose from Library */)],
    ['camera', CameraIcon, _('uRT8Oa' /* Take photo */)],
  ];
  return (
    <>
      <AddPhotoTile
        busy={picking}
        caption={picking ? _('pXxdQ-' /* Processing */) : addLabel}
        disabled={blocked}
        label={addLabel}
        onPress={() => sheet === 'closed' && setSheet('open')}
      />
      <BottomSheet
        accessibilityLabel={addLabel}
        onClose={() => close(null)}
        onDismissed={finish}
        visible={isOpen}
      >
        {sources.map(([source, glyph, label]) => (
          <SheetAction
            disabled={blocked || !isOpen}
            icon={glyph}
            key={source}
            label={label}
            onPress={() => close(source)}
          />
        ))}
        <SheetCancelRow disabled={!isOpen} onPress={() => close(null)} />
      </BottomSheet>
    </>
  );
}
