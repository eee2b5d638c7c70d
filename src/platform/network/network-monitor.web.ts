import type { NetworkKind, NetworkMonitor } from '@/core/downloads';

const EVENTS = ['online', 'offline'] as const;

// A browser doesn't say what it is connected by. Taken as unknown, downloads would wait for Wi-Fi for ever.
const readKind = (): NetworkKind => (navigator.onLine ? 'wifi' : 'offline');

export const networkMonitor: NetworkMonitor = {
  current: async () => readKind(),
  watch(callback) {
    const report = () => callback(readKind());
    for (const event of EVENTS) window.addEventListener(event, report);
    return () => {
      for (const event of EVENTS) window.removeEventListener(event, report);
    };
  },
};
