/**
 * Picks the feedback for a moment as plain data, without touching the device. Null means that
 * nothing is to be played: haptics are off, or the platform is neither Android nor iOS.
 */
export type HapticMoment = 'tab' | 'select' | 'success' | 'warning';

export type HapticFeedback =
  | { kind: 'impact'; style: 'light' }
  | { kind: 'selection' }
  | { kind: 'notification'; type: 'success' | 'warning' };

export function hapticCall(
  moment: HapticMoment,
  { enabled, os }: { enabled: boolean; os: string },
): HapticFeedback | null {
  if (!enabled || (os !== 'android' && os !== 'ios')) return null;
  switch (moment) {
    case 'tab':
      return { kind: 'impact', style: 'light' };
    case 'select':
      return { kind: 'selection' };
    case 'success':
    case 'warning':
      // The moment's name doubles as the notification type.
      return { kind: 'notification', type: moment };
    default:
      throw new Error(`Unknown haptic moment ${String(moment)}`);
  }
}
