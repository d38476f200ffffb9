import { twMergeConfig } from 'heroui-native/utils';

import { TYPOGRAPHY_TOKENS } from './tokens';

// The component kit merges classes once more. Without our font-size keys it takes `text-base-meta`
// for a colour and drops the real one, so this runs before any kit component loads. The kit holds
// on to the object inside, which therefore has to stay the same one.
Object.assign(twMergeConfig.classGroups ?? {}, {
  'font-size': [{ text: Object.keys(TYPOGRAPHY_TOKENS) }],
});
