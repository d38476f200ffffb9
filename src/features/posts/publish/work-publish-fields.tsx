/*
 * Builds the form in which a work is published: title, description with tags, community, comments
 * switch and the publish button. The values live in the form passed in; each part watches or
 * controls its own fields there. Typed text and pressed tags both go through changePostText, so
 * tagging has a single path. Whether anything can be edited is decided once, from the work and the
 * running request, and passed down as isLocked. Sending is left to the caller through onPublish.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { ChatCircleIcon } from 'phosphor-react-native/src/icons/ChatCircle';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { useRef, useState } from 'react';
import { useController, useFormState, useWatch } from 'react-hook-form';
import { Pressable, ScrollView, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { BackAction } from '@/components/ui/back-action';
import { BottomBar } from '@/components/ui/bottom-bar';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { FormField } from '@/components/ui/form-field';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Input, Textarea } from '@/components/ui/input';
import { Panel } from '@/components/ui/panel';
import { Switch } from '@/components/ui/switch';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useGalleryCatalog, useHotGalleryTags } from '@/features/gallery/feeds/queries';
import type { GalleryWork } from '@/features/gallery/works/schema';
import { queryView } from '@/lib/query-view';
import { useGoBack } from '@/navigation/go-back';
import { Page } from '@/navigation/page';

import { CommunityAvatar } from './community-avatar';
import { CommunityPickerSheet } from './community-picker-sheet';
import { Counter } from './counter';
import { canBeDescribed } from './publishable';
import { SuggestedTags } from './suggested-tags';
import { changePostText, type WorkPublishForm } from './work-publish-form';
import {
  getActiveWorkTagQuery,
  hasWorkTag,
  mergeWorkTags,
  suggestWorkTags,
  toggleWorkHashtag,
  WORK_PUBLISH_LIMITS,
} from './work-publish-rules';

type FieldsProps = {
  form: WorkPublishForm;
  work: GalleryWork;
  /** Nothing can be changed: the work goes out as it was, or is on its way. */
  isLocked: boolean;
};

type WorkPublishFieldsProps = Omit<FieldsProps, 'isLocked'> & {
  isPublishing: boolean;
  onPublish: () => void;
};

export function WorkPublishFields({ form, work, isPublishing, onPublish }: WorkPublishFieldsProps) {
  const { _ } = useLingui();
  const goBack = useGoBack();
  // Lets Description move the page without knowing the scroll view: it reports a position, and the
  // callback below scrolls there.
  const scroller = useRef<ScrollView>(null);
  const canDescribe = canBeDescribed(work);
  // A draft with a sourceTaskId is locked only while it is being published. A rejected work is
  // locked throughout, yet its publish button still works as long as it has a title.
  const fields = { form, work, isLocked: !canDescribe || isPublishing };
  // A title of blanks counts as none and disables the button. The watch renders again on each
  // change, so the button follows the typing.
  const hasTitle = useWatch({ control: form.control, name: 'title' }).trim() !== '';
  return (
    <Page
      avoidsKeyboard
      leading={
        <BackAction
          accessibilityLabel={_('-0R8Wf' /* Back to work */)}
          disabled={isPublishing}
          hitSlop={8}
          onPress={goBack}
        />
      }
      title={_('gflZBT' /* Publish work */)}
    >
      <ScrollView
        ref={scroller}
        contentContainerClassName="w-full max-w-reading gap-6 self-center px-page-gutter pt-2 pb-8"
        keyboardDismissMode="interactive"
        keyboardShouldPersistTaps="handled"
      >
        <TitleRow {...fields} />
        {!canDescribe && (
          <View className="flex-row gap-2 rounded-card-compact bg-info-soft p-3">
            <Icon as={InfoIcon} className="text-on-info-soft" />
            <Typography className="flex-1 text-sm text-on-info-soft">
              {_('QBYHzT' /* This work is published as it is */)}
            </Typography>
          </View>
        )}
        <Description
          {...fields}
          canDescribe={canDescribe}
          onWriteTag={(top) => scroller.current?.scrollTo({ y: top })}
        />
        <Panel compact className="p-0">
          <CommunityRow {...fields} />
          <View className="ml-15 h-px bg-border" />
          <CommentsRow {...fields} />
        </Panel>
      </ScrollView>
      <BottomBar className="bg-background">
        <Button
          accessibilityLabel={
            isPublishing ? _('hM4M8-' /* Publishing */) : _('jO5WBT' /* Publish this work */)
          }
          className="mx-auto max-w-reading flex-1"
          disabled={!hasTitle}
          onPress={onPublish}
          pending={isPublishing}
        >
          {_('Fhjbne' /* Publish now */)}
        </Button>
      </BottomBar>
    </Page>
  );
}

/**
 * The hint shows while the title still equals the one the work came with: it goes at the first
 * change and comes back if the old title is typed again. A work that cannot be described never
 * gets it.
 */
function TitleRow({ form, work, isLocked }: FieldsProps) {
  const { _ } = useLingui();
  // Counted as typed, blanks included: ' Fox ' counts as 5, although the check for the publish
  // button trims it.
  const title = useWatch({ control: form.control, name: 'title' });
  return (
    <View className="flex-row gap-4">
      <Image
        accessibilityLabel={_('rVLecZ' /* Image of the work */)}
        containerClassName="size-24 rounded-card-tight bg-media-preview-canvas"
        contentFit="contain"
        imageDelivery="thumbnail"
        source={work.image}
      />
      <View className="flex-1">
        <FormField
          accessory={<Counter count={title.length} limit={WORK_PUBLISH_LIMITS.title} />}
          control={form.control}
          hint={
            canBeDescribed(work) && title === work.title
              ? _('-6IATK' /* The template title is filled in */)
              : undefined
          }
          label={_('VnPE4Z' /* Title */)}
          name="title"
        >
          {({ input }) => (
            <Input
              {...input}
              className="h-12!"
              editable={!isLocked}
              maxLength={WORK_PUBLISH_LIMITS.title}
              placeholder={_('piiT38' /* Name your work */)}
              variant="secondary"
            />
          )}
        </FormField>
      </View>
    </View>
  );
}

type DescriptionProps = FieldsProps & {
  /**
   * Kept apart from isLocked: during publishing, the suggestions stay in place and are only
   * disabled, while a work that cannot be described has none.
   */
  canDescribe: boolean;
  /** Told where this part of the form begins. */
  onWriteTag: (top: number) => void;
};

/**
 * Holds the text field, the suggested tags and the error for tags. After a change, the new text
 * and tags come back through useWatch, and the suggestions are worked out from them again.
 */
function Description({ form, work, isLocked, canDescribe, onWriteTag }: DescriptionProps) {
  const { _ } = useLingui();
  const { control } = form;
  const [postText, tags] = useWatch({ control, name: ['postText', 'tags'] });
  // Shown by hand below, since the FormField here is bound to postText and not to tags.
  const { errors } = useFormState({ control, name: 'tags' });
  // Until the hot tags arrive, or if they fail to load, the work's own tags are the only
  // candidates.
  const hotTags = useHotGalleryTags(WORK_PUBLISH_LIMITS.tags).data ?? [];
  const candidates = mergeWorkTags(
    work.tags,
    hotTags.map(({ name }) => name),
  );
  const suggestions = canDescribe ? suggestWorkTags(candidates, postText, tags) : [];

  const toggleTag = (tag: string) => {
    // The limit stops additions only. Once it is reached, a press on a held tag still goes through
    // and removes it, which makes room again. The toast spells out its number, so it must be kept
    // in step with the limit.
    if (tags.length >= WORK_PUBLISH_LIMITS.tags && !hasWorkTag(tags, tag)) {
      showToast({ text: _('8NVlQb' /* You can add up to 10 tags */), preset: 'info' });
      return;
    }
    changePostText(form, toggleWorkHashtag(postText, tag, tags));
  };

  // A ref and not state, because the position is needed only in a callback and a new one calls for
  // no render.
  const top = useRef(0);
  // Given to the Textarea after the spread of input, so it takes the place of any onChangeText in
  // there.
  const write = (text: string) => {
    changePostText(form, text);
    // Above the keyboard, there is room for the suggestions only without the title.
    if (getActiveWorkTagQuery(text) !== null) onWriteTag(top.current);
  };
  return (
    <View
      className="gap-3"
      onLayout={({ nativeEvent }) => {
        // Measured from the parent, here the content of the scroll view, which is also what
        // scrollTo counts from. Inside a further wrapper, y would be relative to that wrapper and
        // the page would scroll to the wrong place.
        top.current = nativeEvent.layout.y;
      }}
    >
      <FormField
        accessory={<Counter count={postText.length} limit={WORK_PUBLISH_LIMITS.postText} />}
        control={control}
        label={_('A6POa_' /* Description */)}
        name="postText"
      >
        {({ input }) => (
          <>
            {canDescribe && (
              <Typography className="-mt-1 text-xs text-muted-foreground">
                {_('2KwXd1' /* Type # to add tags */)}
              </Typography>
            )}
            <Textarea
              {...input}
              accessibilityLabel={_('2cdJHD' /* Work description. Type a hash to add tags */)}
              className="bg-muted-surface!"
              editable={!isLocked}
              maxLength={WORK_PUBLISH_LIMITS.postText}
              numberOfLines={6}
              onChangeText={write}
              placeholder={_('8uu4L0' /* Share the story behind your work… */)}
              textAlignVertical="top"
            />
          </>
        )}
      </FormField>
      {suggestions.length > 0 && (
        <SuggestedTags disabled={isLocked} held={tags} onPress={toggleTag} tags={suggestions} />
      )}
      {errors.tags?.message && (
        <Typography aria-live="polite" className="text-xs text-on-danger-soft">
          {errors.tags.message}
        </Typography>
      )}
    </View>
  );
}

/**
 * Shows the chosen community and opens the picker. The form holds only the id; title and picture
 * are looked up in the catalog. Loading and failure are passed on to the picker, which offers the
 * retry, while the row itself shows just the failure text.
 */
function CommunityRow({ form, isLocked }: FieldsProps) {
  const { _ } = useLingui();
  const { field } = useController({ control: form.control, name: 'communityId' });
  const [isPickerOpen, setIsPickerOpen] = useState(false);
  const catalog = useGalleryCatalog({ works: '1' });
  const view = queryView(catalog);
  // Being offline is treated like a failed load, with the same text and retry.
  const hasFailed = view === 'failed' || view === 'offline';
  // Communities closed to posting are dropped here, so neither the row nor the picker gets one.
  const communities = catalog.data?.communities.filter((one) => one.postingEnabled) ?? [];
  // An undefined id finds no community, which gives the text and the globe for joining none.
  const chosen = communities.find(({ id }) => id === field.value);
  const value = chosen?.title ?? _('-9ggdu' /* Don't join a community */);
  return (
    <>
      <Pressable
        {...ariaState({ disabled: isLocked })}
        accessibilityLabel={_('zLNRcK' /* Choose a community */)}
        accessibilityValue={{ text: value }}
        className="min-h-14 flex-row items-center gap-3 px-4 py-2 active:opacity-pressed disabled:opacity-disabled"
        disabled={isLocked}
        onPress={() => setIsPickerOpen(true)}
        role="button"
      >
        <CommunityAvatar community={chosen} size="compact" />
        <View className="flex-1">
          <Typography className="text-base">{_('NPvxWf' /* Community */)}</Typography>
          <Typography className="text-sm text-muted-foreground" numberOfLines={1}>
            {hasFailed ? _('MFeFsB' /* Couldn't load communities */) : value}
          </Typography>
        </View>
        <Icon as={CaretRightIcon} className="text-tertiary-foreground" size={16} />
      </Pressable>
      <CommunityPickerSheet
        communities={communities}
        failed={hasFailed}
        loading={view === 'loading'}
        onClose={() => setIsPickerOpen(false)}
        onRetry={catalog.refetch}
        onSelect={(id) => {
          // The id is undefined when none is picked. The picker does not close itself, so the row
          // does it here, along with setting the value.
          field.onChange(id);
          setIsPickerOpen(false);
        }}
        selectedId={field.value}
        visible={isPickerOpen}
      />
    </>
  );
}

/**
 * When locked, only the icon and label are dimmed here; the switch stands outside that view and is
 * disabled by its own prop. One label serves as the visible text and as the switch's name for
 * screen readers.
 */
function CommentsRow({ form, isLocked }: FieldsProps) {
  const { _ } = useLingui();
  const { field } = useController({ control: form.control, name: 'commentsEnabled' });
  const label = _('_ze5Um' /* Allow comments */);
  return (
    <View className="min-h-14 flex-row items-center gap-3 px-4 py-2">
      <View
        className={cn('flex-1 flex-row items-center gap-3', isLocked && 'opacity-disabled')}
        collapsable={false}
      >
        <View className="size-8 items-center justify-center rounded-full bg-muted-surface">
          <Icon as={ChatCircleIcon} className="text-muted-foreground" size={16} />
        </View>
        <Typography className="flex-1 text-base">{label}</Typography>
      </View>
      <Switch
        accessibilityLabel={label}
        checked={field.value}
        disabled={isLocked}
        onCheckedChange={field.onChange}
      />
    </View>
  );
}
