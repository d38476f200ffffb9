import { i18n } from '@/lib/i18n/i18n';
import { SITE_ORIGIN } from '@/lib/config';

import { waysToShare } from './share-actions';
import { downloadShareImage } from './share-images';

export type SharedProduct = {
  productId: string;
  title: string;
  /** Empty for a product without pictures. */
  imageUrl: string;
};

/** What stands before the title of a card, in turn by chance. */
const PHRASES = [
  'S3Wm58' /* Look what I found */,
  'EXAoaO' /* Turn favorite designs into real items */,
  '0APN4H' /* Sharing something nice with you */,
  'Z4Vrre' /* One of a kind, made to order */,
  'a_Fvz5' /* This one made me think of you */,
  'ujKGVF' /* I like this design a lot */,
];

export const getProductUrl = (productId: string): string =>
  `${SITE_ORIGIN}/product/${encodeURIComponent(productId)}`;

/** The ways to send a product on. None of them rejects. */
export const useShare = ({ productId, title, imageUrl }: SharedProduct) =>
  waysToShare({
    url: getProductUrl(productId),
    message: title,
    dialogTitle: i18n._('jA_29v' /* Share product */),
    card: () => ({
      what: 'mini program',
      path: `/pages/product/detail/index?id=${encodeURIComponent(productId)}`,
      title: `${pickPhrase(PHRASES)}「${title}」`,
      thumbnail: imageUrl
        ? () => downloadShareImage(imageUrl, 'mini-program-thumbnail')
        : undefined,
    }),
  });

export const pickPhrase = (phrases: string[]): string =>
  i18n._(phrases[Math.floor(Math.random() * phrases.length)] ?? '');
