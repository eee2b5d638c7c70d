/*
 * Chooses the interface language: a supported one from the preferences comes first, otherwise the
 * current region and the device's languages decide. The device is read once per mount.
 */
import { useState } from 'react';
import { oneOf, UI_LANGUAGES, type UiLanguage, uiLanguageOf } from '@/core/base';
import { useRegion } from '@/features/partners';
import { useApp } from '@/state';

export function useUiLanguage(): UiLanguage {
  const { prefs, services } = useApp();
  const { current } = useRegion();
  const [{ languages }] = useState(() => services.regions.device());
  return oneOf(prefs.uiLanguage, UI_LANGUAGES) ?? uiLanguageOf(current, languages);
}
