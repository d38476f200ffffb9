/*
 * Runs the script that the senders produce in a Node VM context, against a fake page whose address
 * and frame count a test can change. A first message is held and its script queued; `runScripts`
 * then lets the page answer through the same `post`, which releases what waited.
 */
import { runInNewContext } from 'node:vm';

import { createUnnamedSenders } from './unnamed-senders';

const PAGE = 'https://api.parvelo.test/canvas/cat';

/** A page on an old system, which runs a script a moment after it was handed over. */
function openPage(frames = 0) {
  const delivered: [string, string][] = [];
  const scripts: string[] = [];
  const page = { address: PAGE, frames };
  const receive = createUnnamedSenders();
  const post = (text: string) =>
    receive({
      text,
      address: page.address,
      runScript: (script) => scripts.push(script),
      deliver: (framelessOrigin) => delivered.push([text, framelessOrigin]),
    });
  const runScripts = () => {
    const window = {
      length: page.frames,
      location: { href: page.address },
      ReactNativeWebView: { postMessage: post },
    };
    // `splice(0)` empties the queue before the first script runs, so none runs twice.
    for (const script of scripts.splice(0)) runInNewContext(script, { window });
  };
  return { page, post, runScripts, delivered };
}

test('a page without frames is known as the sender, and its messages keep their order', () => {
  const { post, runScripts, delivered } = openPage();
  post('ready');
  // A question is already open, so this one waits without queueing a second script.
  post('slots');
  expect(delivered).toEqual([]);
  runScripts();
  // The first answer used up the secret, so this message asks anew.
  post('tapped');
  runScripts();
  const origin = 'https://api.parvelo.test';
  expect(delivered).toEqual([
    ['ready', origin],
    ['slots', origin],
    ['tapped', origin],
  ]);
});

test('what a frame may have posted comes without an origin', () => {
  const { post, runScripts, delivered } = openPage(1);
  post('ready');
  // Nobody can answer in place of the page.
  post(` ${PAGE}`);
  runScripts();
  expect(delivered).toEqual([
    ['ready', ''],
    [` ${PAGE}`, ''],
  ]);
});

test('the next page does not vouch for the one before', () => {
  const { page, post, runScripts, delivered } = openPage(1);
  post('ready');
  // The old question now reaches a page with 0 frames, but its answer ends in `?next` and differs
  // from the address of the waiting message.
  Object.assign(page, { address: `${PAGE}?next`, frames: 0 });
  runScripts();
  expect(delivered).toEqual([['ready', '']]);
});
