import { View } from 'react-native';

import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

type PageMessageProps = { icon: IconGlyph; text: string };

/** In place of the cells of a page that has none. */
export const PageMessage = ({ icon, text }: PageMessageProps) => (
  <View className="h-48 items-center justify-center gap-3 px-8">
    <Icon as={icon} className="text-tertiary-foreground" size={32} />
    <Typography align="center" color="muted" type="body-sm">
      {text}
    </Typography>
  </View>
);
