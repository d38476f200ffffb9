/*
 * Checks how useBlockUser keeps the blocks in the moderation store in step with the server. Each
 * test signs in, empties the stored blocks and mounts the hook, then holds or arms the block
 * request so that the ids can be compared before and after the answer.
 */
import { act, waitFor } from '@testing-library/react-native';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useModerationStore } from './moderation-store';
import { useBlockUser } from './use-moderation';

const app = runGallery();
const BLOCK = 'POST /moderation/blocks';
const blocked = () => Object.keys(useModerationStore.getState().blocks);

async function openBlock() {
  await app.signInAs('linxi');
  useModerationStore.setState({ blocks: {} });
  const { id: userId, name } = app.people.named('shuyao');
  const { result } = await app.mount(() => useBlockUser().mutateAsync);
  return { userId, block: () => result.current({ userId, name }) };
}

test('a block shows at once, and stays though an older list comes meanwhile', async () => {
  const { userId, block } = await openBlock();
  const release = app.hold(BLOCK);
  let done: Promise<unknown> | undefined;
  await act(async () => {
    done = block();
  });
  await waitFor(() => expect(blocked()).toEqual([userId]));
  // Plays the older list that overwrites the store while the request is held; the id must be back
  // once the answer is in.
  useModerationStore.setState({ blocks: {} });
  await release();
  await act(async () => done);
  expect(blocked()).toEqual([userId]);
});

test('a block that the server refuses is taken back', async () => {
  const { block } = await openBlock();
  app.switches.arm(BLOCK, { status: 404 });
  await act(async () => expect(block()).rejects.toThrow());
  expect(blocked()).toEqual([]);
});
