import { useMutation } from '@tanstack/react-query';

/** Cards find what still runs by this key, also after their screen was closed and opened again. */
export const imageSegmentKey = ['creation-image-segment'] as const;

export type ImageSegmentMode = 'subject' | 'stamp';
export type ImageSegmentRequest = {
  /** The picture on the canvas that asks. */
  targetId: string;
  fileUri: string;
  mode: ImageSegmentMode;
};
export type ImageSegmentResult = {
  imageUrl: string;
  /** The copy on the device. */
  fileUri: string;
  mode: ImageSegmentMode;
};

/** Will cut the subject out of a picture; nothing does it yet. */
export const useImageSegment = () =>
  useMutation<ImageSegmentResult, Error, ImageSegmentRequest>({
    mutationKey: imageSegmentKey,
    mutationFn: async () => {
      throw new Error('Nothing cuts pictures out yet');
    },
  });
