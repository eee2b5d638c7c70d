export const CLOSE_MESSAGE = 'ivro-close';

/** Runs before each page: Escape closes the browser, and a new window opens in place. */
export const STAY_IN_APP_BOOTSTRAP = `
document.addEventListener('keydown', (event) => {
  if (event.key === 'Escape' && window.ReactNativeWebView) {
    window.ReactNativeWebView.postMessage(${JSON.stringify(CLOSE_MESSAGE)});
  }
}, true);
window.open = (address) => {
  if (typeof address === 'string' && /^https?:/i.test(address)) window.location.href = address;
  return null;
};
true;`;
