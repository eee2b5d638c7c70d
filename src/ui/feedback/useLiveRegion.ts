import { useEffect } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';

type Politeness = 'polite' | 'assertive';

/**
 * The `aria-live` of a view that appears with its text, which a screen reader is to say. Android announces only
 * what changes inside a live region, not one that appears. So the text is announced there, once.
 */
export function useLiveRegion(text: string | null | undefined, politeness: Politeness = 'polite') {
  useEffect(() => {
    if (text) AccessibilityInfo.announceForAccessibility(text);
  }, [text]);
  return liveRegion(politeness);
}

/** For what is announced on the phone in another way, and would be heard twice as a live region. */
export function liveRegion(politeness: Politeness) {
  return Platform.OS === 'web' ? politeness : 'off';
}
