import { useLingui } from '@lingui/react';
import { useEffect, useRef } from 'react';
import { ScrollView, View } from 'react-native';

import { ImageTemplateRecommendationLoading } from './image-template-controls';
import type { ImageTemplateChoice } from './template-choices';
import { RetryTile, TemplateCard } from './tool-cards';

type TemplatePanelProps = {
  choices: ImageTemplateChoice[];
  /** With another one, the row begins at its first card again. */
  batchKey: string;
  disabled: boolean;
  loading: boolean;
  failed: boolean;
  /** The template whose picture is being prepared. */
  preparingId: string | undefined;
  onRetry: () => void;
  onChoose: (choice: ImageTemplateChoice) => void;
  testIDPrefix: 'product-template' | 'artwork-template';
};

/** Templates that make something new from the selected picture. */
export function TemplatePanel({
  choices,
  batchKey,
  disabled,
  loading,
  failed,
  preparingId,
  onRetry,
  onChoose,
  testIDPrefix,
}: TemplatePanelProps) {
  const { _ } = useLingui();
  const row = useRef<ScrollView>(null);
  useEffect(() => row.current?.scrollTo({ x: 0, animated: false }), [batchKey]);
  if (loading) {
    return (
      <View className="overflow-hidden px-page-gutter">
        <ImageTemplateRecommendationLoading testIDPrefix={testIDPrefix} />
      </View>
    );
  }
  return (
    <ScrollView
      ref={row}
      contentContainerClassName="items-center gap-2 px-page-gutter"
      horizontal
      showsHorizontalScrollIndicator={false}
    >
      {failed && <RetryTile label={_('_00PGN' /* Reload templates */)} onPress={onRetry} />}
      {choices.map((choice) => (
        <TemplateCard
          key={choice.id}
          busy={choice.id === preparingId}
          choice={choice}
          disabled={disabled}
          onPress={() => onChoose(choice)}
          testID={`${testIDPrefix}-trigger-${choice.id}`}
        />
      ))}
    </ScrollView>
  );
}
