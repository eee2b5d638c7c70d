import { useState } from 'react';
import { UI_LANGUAGES, type UiLanguage, uiLanguageOf } from '@/core/base';
import { useRegion } from '@/features/partners';
import { useApp } from '@/state';

export function useUiLanguage(): UiLanguage {
  const { prefs, services } = useApp();
  const { current } = useRegion();
  const [{ languages }] = useState(() => services.regions.device());
  return UI_LANGUAGES.find((language) => language === prefs.uiLanguage) ?? uiLanguageOf(current, languages);
}
