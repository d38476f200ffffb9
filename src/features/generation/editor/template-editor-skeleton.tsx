import { useLingui } from '@lingui/react';
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Page } from '@/navigation/page';

import { FULL_PROMPT_HEIGHT } from './full-prompt-field';
import { REFERENCE_CARD } from './template-reference-header';

const promptPanelHeight = (windowHeight: number) =>
  Math.min(270, Math.max(220, windowHeight * 0.3));

/** The line below the prompt, with its margin. */
const FOOTER_HEIGHT = 30;

/** The room of the prompt in its panel. The full prompt needs some also on a low screen. */
export const promptContentHeight = (windowHeight: number) =>
  Math.max(promptPanelHeight(windowHeight) - FOOTER_HEIGHT, FULL_PROMPT_HEIGHT);

/** The editor while its template is on the way. */
export function TemplateEditorSkeleton() {
  const { _ } = useLingui();
  const { height } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  return (
    <Page
      testID="template-editor-skeleton"
      title={_('fjZIPI' /* Create from a template */)}
      trailing={
        <View className="size-11 items-center justify-center">
          <Skeleton className="size-6 rounded-full" />
        </View>
      }
    >
      <SkeletonPulseGroup className="flex-1">
        <View className={REFERENCE_CARD} testID="template-editor-reference-card-skeleton">
          <Skeleton className="size-16" />
          <View className="flex-1 gap-2">
            <Skeleton className="h-4 w-4/5" />
            <Skeleton className="h-3 w-3/5" />
          </View>
        </View>
        <View className="flex-1 gap-4 bg-surface-grouped px-page-gutter pt-2">
          <Panel className="p-0 px-panel-inset">
            <View className="h-12 flex-row items-center gap-2">
              <Skeleton className="h-4 w-24" />
              <View className="flex-1" />
              <Skeleton className="size-6 rounded-full" />
              <Skeleton className="h-4 w-16" />
            </View>
            <View style={{ minHeight: promptContentHeight(height) + FOOTER_HEIGHT }}>
              <View className="gap-3 pt-1" style={{ height: promptPanelHeight(height) }}>
                <Skeleton className="h-6 w-11/12" />
                <View className="flex-row gap-2">
                  <Skeleton className="h-7 w-28" />
                  <Skeleton className="h-6 w-32" />
                </View>
                <Skeleton className="h-6 w-3/5" />
                <View className="flex-row gap-2">
                  <Skeleton className="h-7 w-20" />
                  <Skeleton className="h-6 w-40" />
                </View>
                <View className="absolute inset-x-0 bottom-3 flex-row justify-between">
                  <Skeleton className="h-4 w-20 rounded-full" />
                  <Skeleton className="h-4 w-36 rounded-full" />
                </View>
              </View>
            </View>
          </Panel>
          <View className="gap-3" style={{ paddingBottom: insets.bottom + 16 }}>
            <View className="h-10 justify-center">
              <Skeleton className="h-4 w-28" />
            </View>
            <View className="flex-row gap-2">
              {[0, 1, 2, 3, 4].map((cell) => (
                <View
                  key={cell}
                  className={cn(
                    'h-19 flex-1 items-center justify-center gap-2 rounded-card-compact',
                    cell === 2 ? 'bg-action-neutral' : 'bg-card',
                  )}
                >
                  <Skeleton className="size-6" />
                  <Skeleton className="h-2.5 w-8" />
                </View>
              ))}
            </View>
          </View>
        </View>
      </SkeletonPulseGroup>
    </Page>
  );
}
