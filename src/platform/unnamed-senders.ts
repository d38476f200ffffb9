import { randomUuid } from './random-uuid';

type Message = {
  text: string;
  /** Of the whole page, even if a frame inside it has posted. */
  address: string;
  /** Runs a script in the page itself, never in a frame. */
  runScript: (script: string) => void;
  /** The origin is empty when a frame may have posted. */
  deliver: (framelessOrigin: string) => void;
};

/**
 * For old systems, which do not tell whose messages arrive. Each waits until the page has said that
 * it holds no frame: then nobody else can have posted it. The page's answer begins with a secret,
 * which no frame can read.
 */
export function createUnnamedSenders() {
  let waiting: Message[] = [];
  let secret: string | null = null;

  return function receive(message: Message): void {
    if (secret === null || !message.text.startsWith(secret)) {
      waiting.push(message);
      if (secret !== null) return;
      secret = `${randomUuid()} `;
      message.runScript(questionFor(secret));
      return;
    }
    const framelessPage = message.text.slice(secret.length);
    const answered = waiting;
    waiting = [];
    secret = null;
    for (const { address, deliver } of answered) {
      // The page may have been left since, and the answer is that of the next one.
      deliver(address === framelessPage ? new URL(address).origin : '');
    }
  };
}

const questionFor = (secret: string): string => `(function () {
  'use strict';
  var address = window.length === 0 ? window.location.href : '';
  window.ReactNativeWebView.postMessage(${JSON.stringify(secret)} + address);
})(); true;`;
