/*
 * Plays the QR camera with a still picture. A change of the setting loads the picture and searches
 * it once; the codes found are then reported on a timer for as long as they and the handler stay
 * the same. The search is the exported one, which also serves single pictures.
 */
import jsQR from 'jsqr';
import { useEffect, useState } from 'react';
import { Image, StyleSheet } from 'react-native';

import { deviceSetting, onDeviceEvent } from './browser-console';
import { displayUri } from './files';

type Native = typeof import('./qr-camera');

const LONGEST_SIDE = 1200;
const REPORT_INTERVAL_MS = 100;

/** What the camera sees is the picture whose address the setting "camera.picture" holds. */
export const QrCamera: Native['QrCamera'] = ({ onCode }) => {
  const [picture, setPicture] = useState(() => deviceSetting('camera.picture', ''));
  useEffect(() => onDeviceEvent('setting:camera.picture', setPicture), []);

  const [codes, setCodes] = useState<string[]>([]);
  useEffect(() => {
    // A picture that cannot be read clears the codes of the one before.
    if (picture) readQrCodes(picture).then(setCodes, () => setCodes([]));
  }, [picture]);
  useEffect(() => {
    // A real camera reports a code again and again while it sees it.
    const timer = setInterval(() => codes.forEach(onCode), REPORT_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [codes, onCode]);

  return <Image source={{ uri: picture }} style={StyleSheet.absoluteFill} resizeMode="cover" />;
};

export const readQrCodes: Native['readQrCodes'] = async (imageUri) => {
  const image = new window.Image();
  image.src = displayUri(imageUri);
  // Width and height are known only once the picture is decoded; a broken one rejects here.
  await image.decode();
  // Shrinks but never enlarges: 4000 by 3000 becomes 1200 by 900.
  const scale = Math.min(1, LONGEST_SIDE / Math.max(image.width, image.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(image.width * scale);
  canvas.height = Math.round(image.height * scale);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser cannot read pictures');
  context.drawImage(image, 0, 0, canvas.width, canvas.height);
  const pixels = context.getImageData(0, 0, canvas.width, canvas.height);
  const code = jsQR(pixels.data, pixels.width, pixels.height);
  return code ? [code.data] : [];
};
