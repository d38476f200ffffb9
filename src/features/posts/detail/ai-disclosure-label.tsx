/*
 * Turns whatever is known of AI's part in a picture into a small badge, or into nothing. The
 * source is first reduced to a status; 'none' ends the rendering, and any other status picks its
 * icon and text from `LOOKS`.
 */
import { useLingui } from '@lingui/react';
import { QuestionIcon } from 'phosphor-react-native/src/icons/Question';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { resolveAiDisclosureStatus } from './ai-disclosure';

/**
 * Needs an entry for every status but 'none', or the lookup below no longer type-checks. The texts
 * are message ids, translated at render.
 */
const LOOKS = {
  confirmed: [SparkleIcon, 'VvTcdc' /* AI-generated */],
  declared: [WarningCircleIcon, 'VTsO2Q' /* Creator used AI */],
  suspected: [QuestionIcon, 'xEwp39' /* May be AI-generated */],
} as const;

type AiDisclosureLabelProps = {
  /** A status, or the record of a picture or work. */
  source: unknown;
  className?: string;
  testID?: string;
};

/** Marks a picture in which AI had a part. */
export function AiDisclosureLabel({
  source,
  className,
  testID = 'ai-disclosure-label',
}: AiDisclosureLabelProps) {
  // Stays above the early return, as hooks have to run in the same order at each render.
  const { _ } = useLingui();
  const status = resolveAiDisclosureStatus(source);
  // Also narrows the type: `LOOKS` has no entry for 'none'.
  if (status === 'none') return null;
  const [icon, text] = LOOKS[status];
  return (
    <View
      className={cn(
        'max-w-[92%] flex-row items-center gap-1 self-start rounded-badge bg-media-scrim px-1.5 py-0.5',
        className,
      )}
      pointerEvents="none"
      testID={testID}
    >
      <Icon as={icon} className="text-media-foreground" size={12} />
      <Typography
        className="shrink text-xs text-media-foreground"
        numberOfLines={1}
        weight="semibold"
      >
        {_(text)}
      </Typography>
    </View>
  );
}
