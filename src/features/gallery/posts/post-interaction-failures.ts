import {
  type GallerySocialOperation,
  useGallerySocialActionFailurePresenter,
} from './social-failures';

/** Reports what failed on one post. `returnTo` is where the user comes back to from sign-in. */
export function usePostInteractionFailurePresenter({
  returnTo,
  postId,
}: {
  returnTo: string;
  postId: string;
}) {
  const present = useGallerySocialActionFailurePresenter({ returnTo, entityId: postId });
  return (operation: GallerySocialOperation, error: unknown) => present(operation, error);
}
