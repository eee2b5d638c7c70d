import { useEffect, useState } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';

/** Whether a screen reader is on. A browser can't tell, and would always say yes: there, it counts as off. */
export function useScreenReader(): boolean {
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    if (Platform.OS === 'web') return;
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', setOn);
    // If the query fails, it counts as off until it changes.
    AccessibilityInfo.isScreenReaderEnabled().then(setOn, () => undefined);
    return () => subscription.remove();
  }, []);
  return isOn;
}
