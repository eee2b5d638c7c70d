/*
 * Runs `CLOSE_CAMERA` on a small made-up page in a context of its own, then compares the names of
 * the methods that are left on its prototypes.
 */
import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { CLOSE_CAMERA } from './page-scripts';

// A page over plain http has no `MediaDevices`.
test.each(['', 'MediaDevices'])('no page can film, and %s stays for the rest', (name) => {
  const page = `
    class Navigator { getUserMedia() {} webkitGetUserMedia() {} vibrate() {} }
    class MediaDevices { getUserMedia() {} enumerateDevices() {} }
    const window = ${name ? '{ Navigator, MediaDevices }' : '{ Navigator }'};`;
  // Class methods are not enumerable, so `Object.keys` would find none of them.
  const left = `Object.values(window).flatMap(({ prototype }) => Object.getOwnPropertyNames(prototype))`;
  expect(runInNewContext(`${page} ${CLOSE_CAMERA} ${left}`).join()).toBe(
    name ? 'constructor,vibrate,constructor,enumerateDevices' : 'constructor,vibrate',
  );
});
