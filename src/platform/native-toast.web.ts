/**
 * Shows a short notice at the bottom of the page and removes it after two seconds. Each call adds
 * its own element, and the style lets clicks pass through to what lies below.
 */
const SHORT_MS = 2000;
const STYLE = `position: fixed; left: 50%; bottom: 64px; z-index: 2147483647; padding: 10px 16px;
  transform: translateX(-50%); border-radius: 20px; background: #3a3b42; color: #fff;
  font: 14px/20px system-ui, sans-serif; pointer-events: none`;

export const showNativeToast: typeof import('./native-toast').showNativeToast = (text) => {
  const notice = document.createElement('div');
  notice.setAttribute('role', 'status');
  notice.style.cssText = STYLE;
  notice.textContent = text;
  document.body.append(notice);
  setTimeout(() => notice.remove(), SHORT_MS);
};
