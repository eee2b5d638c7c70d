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
