import sharp from 'sharp';

/** A photo as a phone takes it, with the place where it was taken; or a sticker, which is clear. */
export async function photo(name: string) {
  const isSticker = name.endsWith('.webp');
  const background = isSticker ? 'transparent' : 'teal';
  return {
    name,
    mimeType: isSticker ? 'image/webp' : 'image/jpeg',
    buffer: await sharp({ create: { width: 60, height: 40, channels: 4, background } })
      .withExif({
        IFD0: { Make: 'Camera' },
        IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '31/1 13/1 0/1' },
      })
      .toFormat(isSticker ? 'webp' : 'jpeg')
      .toBuffer(),
  };
}
