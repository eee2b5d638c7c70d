/*
 * Runs the first run of the app. The reducer `advance` decides the step, while local state holds
 * the chosen languages and whether the last save failed. Saving the languages or finishing goes
 * through `updatePreferences`: the flow moves on only after it succeeds, and a failure is logged
 * and raises `hasSaveFailed`.
 */
import { router } from 'expo-router';
import { useReducer, useState } from 'react';
import { Keyboard } from 'react-native';
import { toggleLanguage } from '@/features/languages';
import type { SourceFormOutcome } from '@/features/sources';
import { useApp } from '@/state';
import { useBackPress, useToast } from '@/ui';
import { advance, FIRST_STEP, takesBackPress } from './flow';
import { withSeriesCounted } from './series-count';
import { useInvitation } from './useInvitation';

export function useOnboarding() {
  const { platform, services, prefs, updatePreferences } = useApp();
  const toast = useToast();
  const invitation = useInvitation();
  const [flow, send] = useReducer(advance, FIRST_STEP);
  // Read from the preferences once. Later toggles stay here until `saveLanguages` writes them.
  const [languages, setLanguages] = useState(prefs.preferredLanguages);
  const [hasSaveFailed, setSaveFailed] = useState(false);

  useBackPress(takesBackPress(flow), back);

  const log = (error: unknown) => platform.adapters.logger?.warn('onboarding_step_failed', { error });

  // The step stays, and its button can be pressed again.
  function tellNotSaved(error: unknown): void {
    log(error);
    setSaveFailed(true);
  }

  function back(): void {
    // The form is only hidden, so its field would keep the keyboard open.
    Keyboard.dismiss();
    // The failure belongs to the step being left and must not show on the one before.
    setSaveFailed(false);
    send({ type: 'back' });
  }

  // Saved before the import starts, because its counts follow them.
  function saveLanguages(): void {
    setSaveFailed(false);
    updatePreferences({ preferredLanguages: languages }).then(
      () => send({ type: 'languages-saved' }),
      tellNotSaved,
    );
  }

  async function showOutcome({ result, empty }: SourceFormOutcome): Promise<void> {
    // The series count is an extra: if it fails, the error is logged and the import still ends
    // with the result as it came.
    const counted = await withSeriesCounted(result, services.store.vod).catch(log);
    send({ type: 'import-done', outcome: { result: counted ?? result, empty } });
  }

  function finish(): void {
    // The flag is saved before leaving, so a failed save keeps the user here with the message.
    // `replace` then takes the onboarding out of the history, and an invited page is pushed on top
    // of home, where back leads.
    updatePreferences({ onboardingCompleted: true }).then(() => {
      toast('Bienvenue dans Ivro', 'ok');
      router.replace('/');
      if (invitation) router.push(invitation);
    }, tellNotSaved);
  }

  const toggle = (code: string) => setLanguages((chosen) => toggleLanguage(chosen, code));

  return { flow, hasSaveFailed, send, back, languages, toggle, saveLanguages, showOutcome, finish };
}
