import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { useReducedMotion as useReducedMotionAtStart } from 'react-native-reanimated';
import { type MotionPlan, motionPlan } from './motion-plan';

// Every card reads the setting, so all readers share one query and one subscription.
const listeners = new Set<() => void>();
let isReduced: boolean | undefined;
let systemSubscription: { remove(): void } | undefined;

export function useReducedMotion(): boolean {
  const atStart = useReducedMotionAtStart();
  return useSyncExternalStore(subscribe, () => isReduced ?? atStart);
}

export function useMotion(): MotionPlan {
  return motionPlan(useReducedMotion());
}

function subscribe(listener: () => void): () => void {
  if (listeners.size === 0) {
    systemSubscription = AccessibilityInfo.addEventListener('reduceMotionChanged', publish);
    // If the query fails, the value read at start is kept.
    AccessibilityInfo.isReduceMotionEnabled().then(publish, () => undefined);
  }
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    if (listeners.size === 0) systemSubscription?.remove();
  };
}

function publish(value: boolean): void {
  isReduced = value;
  for (const listener of listeners) listener();
}
