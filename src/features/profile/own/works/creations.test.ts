import { galleryTaskSchema } from '@/features/gallery/tasks/schema';
import { galleryWorkSchema } from '@/features/gallery/works/schema';

import { mergeCreations } from './creations';

const work = (id: string, status = 'PUBLISHED') => galleryWorkSchema.parse({ id, status });
const task = (id: string, phase: string, workId?: string, workStatus?: string) =>
  galleryTaskSchema.parse({ id, phase, workId, workStatus });

test('each creation shows once, what runs first, and nothing that failed or was put away', () => {
  const works = [work('koi'), work('old', 'ARCHIVED'), work('moss', 'DRAFT')];
  const tasks = [
    task('done', 'succeeded', 'new'),
    task('listed', 'succeeded', 'koi'),
    task('put-away', 'succeeded', 'gone', 'ARCHIVED'),
    task('broken', 'failed'),
    task('saving', 'succeeded'),
    task('running', 'running'),
  ];
  expect(mergeCreations(works, tasks).map(({ key }) => key)).toEqual([
    'task:saving',
    'task:running',
    'koi',
    'moss',
    'completed-task:done',
  ]);
});

test('a work that was put away does not come back through its task', () => {
  const creations = mergeCreations(
    [work('old', 'ARCHIVED')],
    [task('t', 'succeeded', 'old', 'ARCHIVED')],
  );
  expect(creations).toEqual([]);
});
