/** Tells the app that a new document begins. */
export const DOCUMENT_STARTED = 'parvelo:document-started';

/**
 * What runs first in every document. The library wraps it in a function of its own, whose text then
 * holds the session, while the page may have put its own function in the place of `postMessage`.
 * That one can read its callers, except for strict ones.
 */
export const documentScript = (startScript: string): string => `'use strict';
  window.ReactNativeWebView.postMessage('${DOCUMENT_STARTED}');
  ${startScript}`;
