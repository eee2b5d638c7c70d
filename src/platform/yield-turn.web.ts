import type * as Phone from './yield-turn';

/**
 * A browser keeps idle callbacks waiting for as long as it draws an animation, and repeated timers for four
 * milliseconds each. A message only waits for its turn.
 */
export const yieldTurn: typeof Phone.yieldTurn = () =>
  new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });
