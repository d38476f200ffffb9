/*
 * Gives the publish form its starting values and keeps its tags in step with its text. The form
 * opens on empty values because the work may still be loading, and is reset to the work's own
 * values once that arrives. Later edits of the text pass through a function that writes both
 * fields.
 */
import { useLayoutEffect, useRef } from 'react';
import type { UseFormReturn } from 'react-hook-form';

import type { GalleryWork } from '@/features/gallery/works/schema';
import { useCheckedForm } from '@/lib/use-checked-form';

import {
  createWorkPublishSchema,
  extractWorkHashtags,
  mergeWorkTags,
  type WorkPublishValues,
} from './work-publish-rules';

export type WorkPublishForm = UseFormReturn<WorkPublishValues>;

const EMPTY: WorkPublishValues = {
  title: '',
  postText: '',
  tags: [],
  communityId: undefined,
  commentsEnabled: true,
};

function valuesOf(work: GalleryWork): WorkPublishValues {
  const tags = mergeWorkTags(work.tags);
  return {
    title: work.title,
    postText: tags.map((tag) => `#${tag}`).join(' '),
    tags,
    communityId: work.communityId ?? undefined,
    commentsEnabled: work.commentsEnabled ?? true,
  };
}

/** Takes its values from the work once. Read again, the work leaves alone what was typed. */
export function useWorkPublishForm(work: GalleryWork | undefined): WorkPublishForm {
  const form = useCheckedForm(createWorkPublishSchema, {
    mode: 'onChange',
    defaultValues: EMPTY,
  });
  const { reset } = form;
  const loadedId = useRef<string>(undefined);
  useLayoutEffect(() => {
    // A refetch can bring a new object with the same id, which would run a second reset over the
    // typed text without this check.
    if (!work || work.id === loadedId.current) return;
    loadedId.current = work.id;
    reset(valuesOf(work));
  }, [work, reset]);
  return form;
}

const CHANGED = { shouldDirty: true, shouldValidate: true };

/** The tags of a work are those in its text. */
export function changePostText({ setValue }: WorkPublishForm, text: string): void {
  setValue('tags', extractWorkHashtags(text), CHANGED);
  setValue('postText', text, CHANGED);
}
