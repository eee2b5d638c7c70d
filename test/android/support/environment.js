const NativeEnvironment = require('jest-expo/src/preset/nativeEnvironment.js');

/**
 * Keeps Node's own `fetch` within reach, as Expo replaces the global one with its native module's, and Yoga, which
 * needs WebAssembly.
 */
module.exports = class PhoneEnvironment extends NativeEnvironment {
  async setup() {
    await super.setup();
    this.global.nodeFetch = fetch;
    this.global.loadYoga = () => require('yoga-layout/load').loadYoga();
    this.global.requestIdleCallback = (task) => setImmediate(task);
  }
};
