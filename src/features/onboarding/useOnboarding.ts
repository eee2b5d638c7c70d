import { router } from 'expo-router';
import { useReducer, useState } from 'react';
import { Keyboard } from 'react-native';
import { toggleLanguage } from '@/features/languages';
import { useApp } from '@/state';
import { useBackPress, useToast } from '@/ui';
import { advance, canGoBack, FIRST_STEP } from './flow';

export function useOnboarding() {
  const { prefs, updatePreferences } = useApp();
  const toast = useToast();
  const [flow, send] = useReducer(advance, FIRST_STEP);
  const [languages, setLanguages] = useState(prefs.preferredLanguages);

  useBackPress(canGoBack(flow), back);

  function back(): void {
    // The form is only hidden, so its field would keep the keyboard open.
    Keyboard.dismiss();
    send({ type: 'back' });
  }

  // Saved before the import starts, because its counts follow them.
  function saveLanguages(): void {
    updatePreferences({ preferredLanguages: languages }).then(() => send({ type: 'languages-saved' }), stay);
  }

  function finish(): void {
    updatePreferences({ onboardingCompleted: true }).then(() => {
      toast('Bienvenue dans Ivro', 'ok');
      router.replace('/');
    }, stay);
  }

  const toggle = (code: string) => setLanguages((chosen) => toggleLanguage(chosen, code));

  return { flow, send, back, languages, toggle, saveLanguages, finish };
}

/** After a failed save the step stays, and its button can be pressed again. */
function stay(): void {}
