/*
 * Loads an evidence photo into a file on the phone, shows it as a thumbnail that opens in a
 * viewer, and removes the file afterwards. The query's data is the address of that file, so cache
 * entry and file have to live and die together. PrivateEvidenceImage owns both and handles loading
 * and failures, while the thumbnail only displays the address it is given. Both images turn off
 * their own caching, which would otherwise keep another copy.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useLingui } from '@lingui/react';
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Button } from '@/components/ui/button';
import { Image } from '@/components/ui/image';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { Spinner } from '@/components/ui/spinner';
import { returnPath } from '@/navigation/return-path';

import { afterSalesApi } from '../api';
import { AfterSalesError } from '../errors';
import { removeEvidenceFile } from '../evidence-files';
import { ErrorState } from '../page-kit';
import { afterSalesKeys, useActiveScreen } from '../queries';

type PrivateEvidenceImageProps = {
  userId: string;
  afterSaleId: string;
  assetId: string;
  url: string;
};

/** A photo that only its owner gets to see. It is on the phone only while it is shown here. */
export function PrivateEvidenceImage(props: PrivateEvidenceImageProps) {
  const { userId, afterSaleId, assetId, url } = props;
  const queryClient = useQueryClient();
  const active = useActiveScreen();
  const queryKey = afterSalesKeys.image(userId, afterSaleId, assetId, url);
  // The static stale time keeps the query from loading the photo again by itself, even when it is
  // invalidated, and a gcTime of 0 lets the entry go once nobody observes it. With retry off, a
  // failure shows at once and the user decides about another try.
  const {
    data: uri,
    error,
    isFetching,
    refetch,
  } = useQuery({
    queryKey,
    queryFn: ({ signal }) => afterSalesApi.image(userId, afterSaleId, assetId, url, signal),
    networkMode: 'always',
    staleTime: 'static',
    gcTime: 0,
    retry: false,
    enabled: active,
  });

  // Covers a change of address: after a refetch gives a new file, the one shown before is removed.
  useEffect(() => {
    if (uri) return () => removeEvidenceFile(uri);
  }, [uri]);
  // Covers what the effect above can't see: a file whose address reached the cache but was never
  // rendered. If it was rendered, both cleanups name the same file. As an effect event it uses the
  // latest queryKey, though the effect calling it has no dependencies.
  const forget = useEffectEvent(() => {
    // Has to be read before the entry is removed, since the cache has no answer afterwards.
    const last = queryClient.getQueryData<string>(queryKey);
    // The cached address goes together with its file, or it would lead to a file that is gone.
    queryClient.removeQueries({ queryKey, exact: true });
    if (last) removeEvidenceFile(last);
  });
  useEffect(() => () => forget(), []);

  const redirect = returnPath('/after-sales', afterSaleId);
  // True during a retry as well, so the tile replaces the error or the thumbnail, and the
  // thumbnail starts afresh when the fetch is over.
  if (isFetching) return <ImageLoadingTile />;
  // Checked before uri, because a failed refetch leaves the earlier data in place next to the
  // error.
  if (error) return <ErrorState compact error={error} redirect={redirect} retry={refetch} />;
  // Reached when the query has not run yet, as when the screen is not active and the query is
  // disabled.
  if (!uri) return <ImageLoadingTile />;
  return (
    <PrivateEvidenceThumbnail
      key={uri}
      active={active}
      assetId={assetId}
      redirect={redirect}
      retry={refetch}
      uri={uri}
    />
  );
}

/**
 * Stands for a file that was loaded but can't be displayed, a failure the query knows nothing of.
 */
const UNREADABLE = new AfterSalesError('INVALID_IMAGE');

type PrivateEvidenceThumbnailProps = {
  uri: string;
  assetId: string;
  active: boolean;
  retry: () => unknown;
  redirect: string;
};

function PrivateEvidenceThumbnail(props: PrivateEvidenceThumbnailProps) {
  const { uri, assetId, active, retry, redirect } = props;
  const { _ } = useLingui();
  // An error is final for this mount: a late onDisplay doesn't turn it back to ready. Only a
  // retry, which mounts a new thumbnail, gets out of it.
  const [state, setState] = useState<'loading' | 'ready' | 'error'>('loading');
  // Kept when the screen becomes inactive. The viewer is hidden meanwhile and shows again on
  // return.
  const [isViewing, setIsViewing] = useState(false);
  const close = () => setIsViewing(false);
  if (state === 'error') {
    return <ErrorState compact error={UNREADABLE} redirect={redirect} retry={retry} />;
  }
  // Until the image is displayed, the press area is disabled and hidden from screen readers, and
  // the loading tile lies over it.
  const isReady = state === 'ready';
  return (
    <>
      <Pressable
        {...ariaState({ disabled: !isReady })}
        accessibilityLabel={_('pxuBs1' /* View evidence image */)}
        accessible={isReady}
        className="size-24 overflow-hidden rounded-media bg-muted-surface active:opacity-pressed"
        disabled={!isReady}
        onPress={() => setIsViewing(true)}
        role="button"
      >
        <Image
          accessible={false}
          cachePolicy="none"
          className="size-full"
          imageDelivery="source"
          onDisplay={() => setState((before) => (before === 'error' ? before : 'ready'))}
          onError={() => setState('error')}
          source={uri}
          transition={0}
        />
        {!isReady && (
          <View className="absolute inset-0" pointerEvents="none">
            <ImageLoadingTile />
          </View>
        )}
      </Pressable>
      <ImageViewerModal
        cachePolicy="none"
        images={[{ id: assetId, url: uri }]}
        initialIndex={0}
        onClose={close}
        renderBottomBar={() => (
          <Button className="self-center rounded-full px-6" onPress={close} variant="secondary">
            {_('bA65TV' /* Close image */)}
          </Button>
        )}
        visible={isViewing && active}
      />
    </>
  );
}

function ImageLoadingTile() {
  const { _ } = useLingui();
  return (
    <View
      accessibilityLabel={_('eiolN6' /* Loading image */)}
      accessible
      aria-busy
      className="size-24 items-center justify-center rounded-media bg-muted-surface"
      pointerEvents="none"
      role="progressbar"
    >
      <Spinner colorToken="--color-content-tertiary" size="sm" />
    </View>
  );
}
