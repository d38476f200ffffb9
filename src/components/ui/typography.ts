import { Typography as KitTypography, type TypographyRootProps } from 'heroui-native/text';
import { memo } from 'react';

export type TypographyProps = TypographyRootProps;

/** The one text component: the provider around the app limits how far its texts grow. */
export const Typography = memo(KitTypography);
