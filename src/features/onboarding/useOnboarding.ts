import { router } from 'expo-router';
import { useReducer, useState } from 'react';
import { Keyboard } from 'react-native';
import { toggleLanguage } from '@/features/languages';
import type { SourceFormOutcome } from '@/features/sources';
import { useApp } from '@/state';
import { useBackPress, useToast } from '@/ui';
import { advance, FIRST_STEP, takesBackPress } from './flow';
import { withSeriesCounted } from './series-count';

export function useOnboarding() {
  const { platform, services, prefs, updatePreferences } = useApp();
  const toast = useToast();
  const [flow, send] = useReducer(advance, FIRST_STEP);
  const [languages, setLanguages] = useState(prefs.preferredLanguages);

  useBackPress(takesBackPress(flow), back);

  // After a failed save the step stays, and its button can be pressed again.
  const log = (error: unknown) => platform.adapters.logger?.warn('onboarding_step_failed', { error });

  function back(): void {
    // The form is only hidden, so its field would keep the keyboard open.
    Keyboard.dismiss();
    send({ type: 'back' });
  }

  // Saved before the import starts, because its counts follow them.
  function saveLanguages(): void {
    updatePreferences({ preferredLanguages: languages }).then(() => send({ type: 'languages-saved' }), log);
  }

  async function showOutcome({ result, empty }: SourceFormOutcome): Promise<void> {
    const counted = await withSeriesCounted(result, services.store.vod).catch(log);
    send({ type: 'import-done', outcome: { result: counted ?? result, empty } });
  }

  function finish(): void {
    updatePreferences({ onboardingCompleted: true }).then(() => {
      toast('Bienvenue dans Ivro', 'ok');
      router.replace('/');
    }, log);
  }

  const toggle = (code: string) => setLanguages((chosen) => toggleLanguage(chosen, code));

  return { flow, send, back, languages, toggle, saveLanguages, showOutcome, finish };
}
