import { createBus } from './bus';

/** A value that changes outside React. `get` returns the same value until listeners are notified. */
export type FollowedStore<Value> = {
  get(): Value;
  subscribe(listener: () => void): () => void;
};

export type ValueStore<Value> = FollowedStore<Value> & { set(value: Value): void };

export function createValueStore<Value>(initial: Value): ValueStore<Value> {
  const changes = createBus();
  let current = initial;
  return {
    get: () => current,
    subscribe: changes.subscribe,
    set(value) {
      if (Object.is(value, current)) return;
      current = value;
      changes.emit();
    },
  };
}
