/** Session storage ends with the view. Switching storage off would break most sites. */
export const FORGET_STORAGE = `try {
  Object.defineProperty(window, 'localStorage', { value: window.sessionStorage });
} catch {}
true;`;

/**
 * The module lets every page film as soon as the app may use the camera, which it does to read QR codes. Sites
 * also use `mediaDevices` for other things, so the rest of it stays.
 */
export const CLOSE_CAMERA = `for (const name of ['MediaDevices', 'Navigator']) {
  const { prototype = {} } = window[name] ?? {};
  delete prototype.getUserMedia;
  delete prototype.webkitGetUserMedia;
}
true;`;

export const SHOWS_PAGE = 'ivro-shows-page';
export const SHOWS_VIDEO = 'ivro-shows-video';

/** The page says when it can be read, and when a video fills the screen, its own or one of a frame in it. */
export const REPORT_VIEW = `if (window === window.top) {
  const report = () => {
    const message = document.fullscreenElement ? '${SHOWS_VIDEO}' : '${SHOWS_PAGE}';
    if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(message);
  };
  for (const name of ['fullscreenchange', 'webkitfullscreenchange']) document.addEventListener(name, report);
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', report);
  else report();
}
true;`;

export const LEAVE_FULL_SCREEN = 'document.exitFullscreen(); true;';
