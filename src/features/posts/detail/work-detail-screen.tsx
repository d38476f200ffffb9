/*
 * Shows one work by the id in the route and lets its owner publish or delete it. The outer
 * component loads the work, tracks the view and chooses between skeleton, error, not-found message
 * and page; the inner one mounts only with loaded data. From there the work flows into the detail
 * surface and the sheet of further actions, which follow the same ownership flag. A deletion swaps
 * in a copy of the work, which the page then reads instead of the loaded one.
 */
import { useLingui } from '@lingui/react';
import { ArchiveIcon } from 'phosphor-react-native/src/icons/Archive';
import { ClockIcon } from 'phosphor-react-native/src/icons/Clock';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { useEffect, useState } from 'react';

import { useSession } from '@/data/session';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useGalleryTemplate } from '@/features/gallery/templates/queries';
import type { GalleryWork } from '@/features/gallery/works/schema';
import {
  useArchiveOwnGalleryWork,
  useTrackGalleryWorkView,
} from '@/features/gallery/works/mutations';
import { useGalleryWork } from '@/features/gallery/works/queries';
import { isApiErrorCode } from '@/lib/api-errors';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { canBePublished } from '../publish/publishable';
import { useContentDeletion } from './content-deletion';
import { DetailLoadError, DetailNotFound } from './detail-messages';
import { GalleryDetailMoreActionsSheet } from './more-actions-sheet';
import { type DetailStateChip, PrototypeDetailSurface } from './prototype-detail-surface';
import { useOpenTemplate } from './use-open-template';
import { WorkDetailSkeleton } from './work-detail-skeleton';

export function WorkDetailScreen() {
  const { id = '', owner } = useRouteParams();
  const work = useGalleryWork(id);
  const { mutate: trackView } = useTrackGalleryWorkView(id);
  useEffect(() => {
    if (id) trackView();
  }, [id, trackView]);

  // Stands before the check for data, so a work that is cached but reported as gone by a refresh
  // shows the message and not the old copy. After any other error, loaded data still wins.
  if (id === '' || isApiErrorCode(work.error, 'NOT_FOUND')) return <DetailNotFound />;
  if (work.data) return <WorkDetail isMarkedOwn={owner === 'me'} loaded={work.data} />;
  return queryView(work) === 'loading' ? (
    <WorkDetailSkeleton />
  ) : (
    <DetailLoadError onRetry={work.refetch} />
  );
}

type WorkDetailProps = {
  loaded: GalleryWork;
  /** Who opens the work says that it is the viewer's, before the session is known. */
  isMarkedOwn: boolean;
};

function WorkDetail({ loaded, isMarkedOwn }: WorkDetailProps) {
  const session = useSession();
  const navigation = useGuardedNavigation();
  const returnTo = returnPath('/gallery/work', loaded.id);
  const gate = useAuthActionGate(returnTo);
  const [isMoreOpen, setIsMoreOpen] = useState(false);
  const deletion = useWorkDeletion(loaded, returnTo);
  // Read below in place of the prop, so that the chips and actions keep the status from before the
  // deletion while it runs.
  const work = deletion.deleted ?? loaded;
  const { id, author, image, templateId } = work;

  const viewerId = session.data?.user.id;
  // The check for undefined matters: without it, a viewer with no session and a work with no
  // author would compare as undefined === undefined and count as the owner.
  const isOwnWork = isMarkedOwn || (viewerId !== undefined && viewerId === author?.id);
  const template = useGalleryTemplate(templateId ?? undefined);
  // Loaded template data answers without a request. Otherwise one refetch decides, and a refetch
  // without data counts as not available.
  const isTemplateAvailable = async () => Boolean(template.data ?? (await template.refetch()).data);
  // Serves the owner's entry in the sheet; for other viewers, the surface gets templateId instead.
  // The empty fallback is not opened, since the sheet gets onRecreate only when there is a
  // templateId.
  const [recreate, isOpening] = useOpenTemplate({
    templateId: templateId ?? '',
    workId: id,
    imageUrl: image,
    isAvailable: isTemplateAvailable,
  });
  const authorName = author?.name ?? work.authorName ?? '';
  return (
    <>
      <PrototypeDetailSurface
        author={
          author ? { ...author, name: authorName } : { name: authorName, avatar: work.authorAvatar }
        }
        images={[{ url: image, disclosure: work }]}
        isOwnWork={isOwnWork}
        kind="work"
        onMore={() => setIsMoreOpen(true)}
        onPublish={
          isOwnWork && canBePublished(work)
            ? () =>
                gate.run(() =>
                  navigation.push({ pathname: '/gallery/work/[id]/publish', params: { id } }),
                )
            : undefined
        }
        isTemplateAvailable={isTemplateAvailable}
        prompt={work.generationInfo?.prompt}
        publishedAt={work.publishedAt}
        sourceWorkId={id}
        stateChips={useStateChips(work)}
        tags={work.tags}
        templateId={isOwnWork ? undefined : templateId}
        title={work.title}
      />
      <GalleryDetailMoreActionsSheet
        canDelete={isOwnWork}
        canReport={!session.isPending && !isOwnWork}
        deletePending={deletion.isPending}
        onClose={() => setIsMoreOpen(false)}
        onDelete={deletion.confirm}
        onRecreate={isOwnWork && templateId ? () => void recreate() : undefined}
        ownerId={author?.id}
        ownerName={authorName}
        recreatePending={isOpening}
        targetId={id}
        targetType="gallery_work"
        visible={isMoreOpen}
      />
    </>
  );
}

/**
 * Only three statuses have a chip; any other, DRAFT included, gives the empty list.
 */
function useStateChips({ status, rejectReason }: GalleryWork): DetailStateChip[] {
  const { _ } = useLingui();
  switch (status) {
    case 'PENDING':
      return [
        { key: status, label: _('QZFrEO' /* Under review */), icon: ClockIcon, tone: 'primary' },
      ];
    case 'REJECTED':
      return [
        {
          key: status,
          label: rejectReason
            ? _('T5iJLd' /* Not approved: {reason} */, { reason: rejectReason })
            : _('fucXAg' /* Not approved */),
          icon: WarningCircleIcon,
          tone: 'destructive',
        },
      ];
    case 'ARCHIVED':
      return [
        { key: status, label: _('2DOJh3' /* Archived */), icon: ArchiveIcon, tone: 'default' },
      ];
    default:
      return [];
  }
}

/**
 * Joins the archiving mutation to the shared deletion flow. The returned copy is undefined until
 * the request starts and again after a failure; after a success it stays set.
 */
function useWorkDeletion(work: GalleryWork, returnTo: string) {
  const { _ } = useLingui();
  const { mutateAsync, isPending } = useArchiveOwnGalleryWork(work.id);
  // Shown while the screen slides away, because the cache already says that the work is archived.
  const [deleted, setDeleted] = useState<GalleryWork>();
  const confirm = useContentDeletion({
    operation: 'delete-work',
    id: work.id,
    returnTo,
    send: async () => {
      // Set before the request, while the work still has its old status. Set afterwards, the page
      // could already have drawn the archived one.
      setDeleted(work);
      await mutateAsync().catch((error) => {
        // After a failure the page goes back to the loaded work. The error is thrown again, so
        // that the caller of send does not take the deletion for done.
        setDeleted(undefined);
        throw error;
      });
    },
    question: {
      title: _('jGS5R1' /* Delete this work? */),
      message: _('QTlEu_' /* It can't be restored afterwards */),
    },
    report: _('krlYna' /* Work deleted */),
  });
  return { confirm, isPending, deleted };
}
