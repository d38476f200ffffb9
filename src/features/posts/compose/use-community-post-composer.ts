/*
 * Publishes a post in two stages: its pictures go up first, and the post is created with the URLs
 * that come back. For each picture, a copy without metadata is made, uploaded and deleted again.
 * `publish` wraps both stages, holding off a restart and clearing the progress when they end
 * either way.
 */
import { useState } from 'react';

import { uploadInOrder } from '@/data/upload-in-order';
import { copyWithoutMetadata } from '@/features/creation/without-metadata';
import { useCreateGalleryPost } from '@/features/gallery/posts/mutations';
import { useUploadUserAsset } from '@/features/gallery/user-assets/mutations';
import { holdRestart } from '@/lib/restart-hold';
import { deleteFile } from '@/platform/files';

import { type PickedPostImage, wholePixels } from './picked-images';

type PostInput = { communityId: string; content: string; images: readonly PickedPostImage[] };
type UploadProgress = { completed: number; total: number };

/** Uploads the pictures of a post, and then publishes it. */
export function useCommunityPostComposer() {
  const upload = useUploadUserAsset();
  const creation = useCreateGalleryPost();
  const [uploadProgress, setUploadProgress] = useState<UploadProgress | null>(null);

  const uploadImage = async (image: PickedPostImage) => {
    const { uri: fileUri } = await copyWithoutMetadata(image);
    const uploading = upload.mutateAsync({ fileUri, name: image.fileName });
    const deleteCopy = () => deleteFile(fileUri);
    // Deletes the copy after a failure too. As the second handler takes the rejection, this side
    // chain raises no unhandled one, while the error still reaches the caller through the `await`
    // below.
    uploading.then(deleteCopy, deleteCopy);
    const { asset } = await uploading;
    return { url: asset.url, width: wholePixels(image.width), height: wholePixels(image.height) };
  };
  const send = async ({ communityId, content, images: picked }: PostInput) => {
    const total = picked.length;
    // A post without pictures keeps the progress at null and so never shows "0 / 0".
    const showProgress = (completed: number) =>
      setUploadProgress(total > 0 ? { completed, total } : null);
    showProgress(0);
    const images = await uploadInOrder(picked, uploadImage, showProgress);
    return creation.mutateAsync({
      communityId,
      content,
      ...(images.length > 0 && { images }),
      status: 'PUBLISHED',
      madeOf: { communityId, content, images: picked.map(({ uri }) => uri) },
    });
  };
  const publish = (input: PostInput) => {
    // Its writer may leave meanwhile, and with the screen goes its own hold.
    const allowRestart = holdRestart();
    const post = send(input);
    const end = () => {
      setUploadProgress(null);
      allowRestart();
    };
    // Handles both outcomes, and the caller gets `post` itself, so a failure is still theirs to
    // handle.
    post.then(end, end);
    return post;
  };
  return { publish, uploadProgress, isPending: upload.isPending || creation.isPending };
}
