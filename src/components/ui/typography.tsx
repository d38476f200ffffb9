import { Typography as KitTypography, type TypographyRootProps } from 'heroui-native/text';
import { createContext, type ReactNode, useContext } from 'react';

import { SystemFontScaleContext } from './font-scale';

export type TypographyProps = TypographyRootProps &
  React.RefAttributes<React.ComponentRef<typeof KitTypography>>;

const FixedSizeContext = createContext(false);

/** The one text component: the provider around the app limits how far its texts grow. */
export function Typography(props: TypographyProps) {
  const hasFixedSize = useContext(FixedSizeContext);
  return <KitTypography {...(hasFixedSize && { allowFontScaling: false })} {...props} />;
}

/** Where a drawing has no room to grow, such as in a picture to share, texts keep their size. */
export function FixedTextSize({ children }: { children: ReactNode }) {
  return (
    <FixedSizeContext value={true}>
      <SystemFontScaleContext value={1}>{children}</SystemFontScaleContext>
    </FixedSizeContext>
  );
}
