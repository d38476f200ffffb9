import { useLingui } from '@lingui/react';
import { UserIcon } from 'phosphor-react-native/src/icons/User';
import { StyleSheet, View } from 'react-native';

import { Gradient } from '@/components/ui/gradient';

import appIcon from '../../../../assets/images/icon.png';
import { PosterImage, PosterText } from '../poster/poster';
import { QrCode } from '../poster/qr-code';
import { getShareImageUrl } from '../share-images';

export type ShopCardProps = {
  cardWidth: number;
  cardHeight: number;
  avatar?: string | null;
  name: string;
  /** The name by which others find the owner in the app. */
  parveloId: string;
  shopUrl: string;
};

const INK = '#0F172A';
const QUIET = '#94A3B8';
const CODE = '#475569';

/** Who it is, with a small code. */
export function FrontCard(props: ShopCardProps) {
  const { cardWidth: width, cardHeight: height, avatar, shopUrl } = props;
  const { _ } = useLingui();
  const bandHeight = 0.3 * height;
  const diameter = 0.22 * width;
  const round = { width: diameter, height: diameter, borderRadius: diameter / 2 };
  return (
    <View style={[styles.card, { width, height }]}>
      <View style={{ height: bandHeight, padding: 0.025 * width, paddingBottom: 0 }}>
        <Gradient
          colors={['#E0C6FF', '#F4E8FF', '#FFFFFF']}
          end={{ x: 0.8, y: 1 }}
          start={{ x: 0.2, y: 0 }}
          style={{ flex: 1, borderRadius: 0.04 * width }}
        />
      </View>
      <View style={{ paddingHorizontal: 0.07 * width, paddingTop: diameter / 2 + 12 }}>
        <Identity {...props} nameSize={0.08 * width} />
      </View>
      <View
        accessibilityLabel={_('HPwOeV' /* Avatar */)}
        accessible
        role="img"
        style={[round, styles.avatar, { top: bandHeight - diameter / 2, left: 0.105 * width }]}
      >
        <UserIcon color="#9CA3AF" size={diameter / 2} weight="regular" />
        <PosterImage
          source={avatar && getShareImageUrl(avatar, 'qr-avatar')}
          style={StyleSheet.absoluteFill}
        />
      </View>
      <View style={styles.lower}>
        <View style={[styles.line, { marginHorizontal: 0.07 * width }]} />
        <View
          style={[
            styles.row,
            { gap: 0.07 * width, paddingHorizontal: 0.07 * width, paddingVertical: 0.06 * width },
          ]}
        >
          <PosterText
            style={{
              flex: 1,
              fontSize: 0.036 * width,
              lineHeight: 0.052 * width,
              color: '#64748B',
            }}
          >
            {_('wfp4c9' /* Scan to visit my shop and see my designs */)}
          </PosterText>
          <View style={styles.codeFrame}>
            <QrCode color={CODE} dotGap={0.002} size={0.26 * width} value={shopUrl} />
          </View>
        </View>
      </View>
    </View>
  );
}

/** A large code that others can scan from some distance. */
export function BackCard(props: ShopCardProps) {
  const { cardWidth: width, cardHeight: height, avatar, shopUrl } = props;
  const { _ } = useLingui();
  const side = 0.62 * width;
  const logo = 0.22 * side;
  return (
    <View style={[styles.card, styles.centred, { width, height, paddingTop: 0.12 * width }]}>
      <QrCode
        clear={(logo + 6) / side}
        color={CODE}
        dotGap={0.002}
        isClearRound
        size={side}
        value={shopUrl}
      >
        <PosterImage
          source={avatar ? getShareImageUrl(avatar, 'qr-avatar') : appIcon}
          style={{ width: logo, height: logo, borderRadius: logo / 2 }}
        />
      </QrCode>
      <View style={[styles.centred, { marginTop: 0.07 * width, paddingHorizontal: 0.07 * width }]}>
        <Identity {...props} nameSize={0.07 * width} />
      </View>
      <PosterText
        style={{
          position: 'absolute',
          bottom: 0.08 * width,
          fontSize: 0.038 * width,
          color: QUIET,
        }}
      >
        {_('3f0N-O' /* Scan QR code to find me on Parvelo */)}
      </PosterText>
    </View>
  );
}

function Identity({ cardWidth, name, parveloId, nameSize }: ShopCardProps & { nameSize: number }) {
  const { _ } = useLingui();
  return (
    <>
      <PosterText numberOfLines={1} style={{ fontSize: nameSize, color: INK }}>
        {name}
      </PosterText>
      <PosterText
        numberOfLines={1}
        style={{ marginTop: 6, fontSize: 0.035 * cardWidth, color: QUIET }}
      >
        {_('O7oexY' /* Parvelo ID:  */)}
        {parveloId}
      </PosterText>
    </>
  );
}

const styles = StyleSheet.create({
  card: { overflow: 'hidden', borderRadius: 24, backgroundColor: '#FFFFFF' },
  centred: { alignItems: 'center' },
  avatar: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 3,
    borderColor: '#FFFFFF',
    backgroundColor: '#FFFFFF',
  },
  lower: { position: 'absolute', right: 0, bottom: 0, left: 0 },
  line: { height: 1, backgroundColor: '#EEF2F6' },
  row: { flexDirection: 'row', alignItems: 'center' },
  codeFrame: { padding: 6, borderRadius: 10, borderWidth: 1, borderColor: '#EEF2F6' },
});
