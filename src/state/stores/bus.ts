export type Bus<Event> = {
  subscribe(listener: (event: Event) => void): () => void;
  emit(event: Event): void;
};

/** A listener added or removed during an `emit` counts from the next one. */
export function createBus<Event = void>(): Bus<Event> {
  const listeners = new Set<(event: Event) => void>();
  return {
    subscribe(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    emit(event) {
      for (const listener of [...listeners]) {
        try {
          listener(event);
        } catch {
          // One listener's fault must reach neither the others nor whoever emits.
        }
      }
    },
  };
}
