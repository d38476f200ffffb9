import { useLingui } from '@lingui/react';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { useEffect } from 'react';

import { EmptyState } from '@/components/ui/empty-state';
import { ListEnd } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { useUntilAnswered } from '@/data/until-answered';
import { refreshQueries } from '@/data/write';
import { galleryKeys } from '@/features/gallery/keys';
import { useMyGalleryTasks } from '@/features/gallery/tasks/queries';
import { useMyGalleryWorks } from '@/features/gallery/works/queries';
import { formatDate } from '@/lib/dates';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { CollapsingGrid, type ProfilePage } from '../collapsing-grid';
import { type Creation, mergeCreations } from './creations';
import { ProfileGeneratingTaskCard } from './generating-task-card';
import { ProfileWorkGridCard, ProfileWorkGridCardSkeleton } from './work-card';

/** What the user has generated, and what is being generated now. */
export function WorksPage({ page }: { page: ProfilePage }) {
  const { _ } = useLingui();
  const works = useUntilAnswered(useMyGalleryWorks());
  const tasks = useUntilAnswered(useMyGalleryTasks());
  const lists = [works, tasks];
  // What one list holds stays in sight while the other one is tried again.
  const isLoading = lists.some(
    (list) => queryView(list) === 'loading' && list.errorUpdateCount === 0,
  );
  const refresh = () => Promise.all([works.refetch(), tasks.refetch()]);
  // With half of them, the grid would change under the finger.
  const creations = isLoading ? [] : mergeCreations(works.data ?? [], tasks.data?.items ?? []);
  useReadNewWorks(works.data ? creations : []);
  const failure = lists.some(({ data }) => data === undefined) && (
    <LoadError onRetry={refresh} title={_('zplnQi' /* Couldn't load works */)} />
  );
  return (
    <CollapsingGrid
      empty={failure || <EmptyState icon={ImagesIcon} title={_('0i3PZi' /* No works yet */)} />}
      footer={failure || <ListEnd />}
      getItemType={({ kind }) => kind}
      isLoading={isLoading}
      items={creations}
      keyOf={({ key }) => key}
      onRefresh={refresh}
      page={page}
      renderCell={(creation) => <CreationCard creation={creation} />}
      renderSkeleton={() => <ProfileWorkGridCardSkeleton />}
      refreshTestID="profile-works-refresh-control"
      skeletonTestID="profile-works-skeleton"
      testID="gallery-creations-scroll"
    />
  );
}

/** A generation may end after its editor was closed, so this page refreshes what it has added to. */
function useReadNewWorks(creations: Creation[]): void {
  const missing = creations.flatMap(({ kind, key }) => (kind === 'finished' ? key : [])).join();
  useEffect(() => {
    if (missing) void refreshQueries([galleryKeys.publications(), galleryKeys.userAssetsAll()]);
  }, [missing]);
}

function CreationCard({ creation }: { creation: Creation }) {
  const navigation = useGuardedNavigation();
  const open = (id: string) => () =>
    navigation.push({ pathname: '/gallery/work/[id]', params: { id, owner: 'me' } });
  if (creation.kind === 'work') {
    const { id, image, title, status, publishedAt, createdAt } = creation.work;
    return (
      <WorkCard
        date={publishedAt || createdAt}
        id={id}
        imageUrl={image}
        onPress={open(id)}
        status={status}
        title={title}
      />
    );
  }
  const { id, templateTitle, templateCover, progress, resultUrl, workStatus, ...task } =
    creation.task;
  const title = templateTitle ?? '';
  if (creation.kind === 'generating') {
    return (
      <ProfileGeneratingTaskCard
        id={id}
        imageUrl={templateCover}
        progress={progress}
        title={title}
      />
    );
  }
  return (
    <WorkCard
      date={task.finishedAt || task.createdAt}
      id={creation.workId}
      imageUrl={resultUrl || templateCover}
      onPress={open(creation.workId)}
      status={workStatus}
      title={title}
    />
  );
}

const STATUS_LABELS = new Map([
  ['DRAFT', '76ovrm' /* Unpublished */],
  ['PENDING', 'QZFrEO' /* Under review */],
  ['PUBLISHED', 'i9XJBc' /* Published */],
  ['REJECTED', 'fucXAg' /* Not approved */],
]);

type WorkCardProps = {
  id: string;
  imageUrl?: string | null;
  title: string;
  status?: string | null;
  date?: string | null;
  onPress: () => void;
};

function WorkCard({ status, date, ...card }: WorkCardProps) {
  const { _ } = useLingui();
  const day = useInLanguage(() => formatDate(date, { month: 'short', day: 'numeric' }));
  const label = status ? STATUS_LABELS.get(status) : 'r-3J-y'; /* Generated */
  const metadata = [label && _(label), day].filter(Boolean).join(' · ');
  return <ProfileWorkGridCard metadata={metadata} {...card} />;
}
