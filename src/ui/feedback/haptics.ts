/*
 * Plays the feedback that `hapticCall` picks for a moment. The preference sits in a module
 * variable, so `haptic` works outside components too; `useHapticsPreference` copies the setting
 * there after a render.
 */
import {
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
  selectionAsync,
} from 'expo-haptics';
import { useEffect } from 'react';
import { Platform } from 'react-native';
import { type HapticFeedback, type HapticMoment, hapticCall } from './haptic-call';

/**
 * On until `useHapticsPreference` says otherwise. The last value stays when the component that set
 * it unmounts.
 */
let enabled = true;

export function haptic(moment: HapticMoment): void {
  const feedback = hapticCall(moment, { enabled, os: Platform.OS });
  // A phone that can't vibrate must not make the action fail.
  if (feedback) play(feedback).catch(() => undefined);
}

export function useHapticsPreference(isOn: boolean): void {
  useEffect(() => {
    enabled = isOn;
  }, [isOn]);
}

function play(feedback: HapticFeedback): Promise<void> {
  if (feedback.kind === 'impact') return impactAsync(ImpactFeedbackStyle.Light);
  if (feedback.kind === 'selection') return selectionAsync();
  const { Success, Warning } = NotificationFeedbackType;
  return notificationAsync(feedback.type === 'success' ? Success : Warning);
}
