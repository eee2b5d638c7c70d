/*
 * Publishing passes straight through to the icon's quick actions, while a chosen action is reduced
 * to its `href` before it reaches a listener. The module-level flag is shared by all `onChosen`
 * calls, so only the first of them can receive the action that launched the app.
 */
import * as QuickActions from 'expo-quick-actions';
import { appRestart } from './restart/restart';

export type QuickAction = { id: string; title: string; subtitle?: string; params: { href: string } };

/** The menu behind a long press on the app's icon. */
export type Launcher = {
  readonly maxCount: number | undefined;
  isSupported(): Promise<boolean>;
  publish(actions: QuickAction[]): Promise<void>;
  /** The action that launched the app is delivered too, once. */
  onChosen(listener: (route: string) => void): () => void;
};

let isLaunchDelivered = false;

export const launcher: Launcher = {
  maxCount: QuickActions.maxCount,
  isSupported: () => QuickActions.isSupported(),
  publish: (actions) => QuickActions.setItems(actions),
  onChosen(listener) {
    const deliver = (action: QuickActions.Action | undefined) => {
      if (typeof action?.params?.href === 'string') listener(action.params.href);
    };
    // The flag is set even when there was nothing to deliver. A restart reported by `appRestart`
    // holds the launching action back too.
    if (!isLaunchDelivered && !appRestart?.hasHappened()) deliver(QuickActions.initial);
    isLaunchDelivered = true;
    const subscription = QuickActions.addListener(deliver);
    return () => subscription.remove();
  },
};
