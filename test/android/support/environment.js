const NativeEnvironment = require('jest-expo/src/preset/nativeEnvironment.js');

/** Keeps Node's own `fetch` within reach: Expo replaces the global one with its native module's. */
module.exports = class PhoneEnvironment extends NativeEnvironment {
  async setup() {
    await super.setup();
    this.global.nodeFetch = fetch;
    this.global.requestIdleCallback = (task) => setImmediate(task);
  }
};
