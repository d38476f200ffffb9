import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Pressable, Text } from 'react-native';

import { renderScreen } from '../../../tests/support/render-screen';
import { runGallery } from '../../../tests/support/unit-gallery';
import { useModerationStore } from './moderation-store';
import { type BlockTarget, useBlockUser, useModeration } from './mutations';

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

test("a block that ends after a change of account is not the next user's", async () => {
  const { block } = await openBlock();
  const release = app.hold(BLOCK);
  let done: Promise<unknown> | undefined;
  await act(async () => {
    done = block();
  });
  await act(async () => app.signInAs('newcomer'));
  useModerationStore.setState({ blocks: {} });
  await release();
  await act(async () => done);
  expect(blocked()).toEqual([]);
});

const BlockButton = (target: BlockTarget) => {
  const { confirmBlock } = useModeration();
  return (
    <Pressable onPress={() => confirmBlock(target)}>
      <Text>Block them</Text>
    </Pressable>
  );
};

test('somebody is blocked only after a question, and the server knows', async () => {
  const { userId } = await openBlock();
  const user = userEvent.setup();
  await renderScreen(<BlockButton name="Shuyao" userId={userId} />);
  const sent = app.calls(BLOCK).length;
  await user.press(screen.getByText('Block them'));
  await user.press(await screen.findByText('Cancel'));
  expect(app.calls(BLOCK)).toHaveLength(sent);
  await user.press(screen.getByText('Block them'));
  await user.press(await screen.findByText('Block'));
  await screen.findByText('Blocked');
  expect(app.calls(BLOCK)).toHaveLength(sent + 1);
  expect(blocked()).toEqual([userId]);
});
