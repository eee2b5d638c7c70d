import { type Logger, silentLogger } from '@/core/base';

export type Bus<Event> = {
  subscribe(listener: (event: Event) => void): () => void;
  emit(event: Event): void;
};

let faultLogger = silentLogger;

/** Some buses are made when their module loads, before there is a logger to give them. */
export function logListenerFaultsTo(logger: Logger): void {
  faultLogger = logger;
}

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
        } catch (error) {
          // An error in one listener must reach neither the other listeners nor the emitter.
          faultLogger.error('listener_failed', { error });
        }
      }
    },
  };
}
