/** The one text component: the provider around the app limits how far its texts grow. */
export { Typography, type TypographyRootProps as TypographyProps } from 'heroui-native/text';
