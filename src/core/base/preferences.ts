import { AUDIO_VERSIONS, type AudioVersion } from './media';
import type { Region } from './region/region';

export type Preferences = {
  /** Lower-case language codes, the favourite first. */
  preferredLanguages: string[];
  hideOtherLanguages: boolean;
  includeVostfr: boolean;
  audioVersionOrder: AudioVersion[];
  hideAdult: boolean;
  /** Also show films and series whose language the source doesn't state. */
  showUntaggedVod: boolean;
  showPredictions: boolean;
  matchNight: boolean;
  haptics: boolean;
  adBlock: boolean;
  seasonThemes: boolean;
  /** Nothing goes by `theme` and `units`: they are kept for the backups that hold them. */
  theme: string;
  onboardingCompleted: boolean;
  /** The user's own choice; null while the region is detected. */
  region: Region | null;
  /** "auto", or one of `UI_LANGUAGES`. */
  uiLanguage: string;
  units: string;
};

export const DEFAULT_PREFERENCES: Readonly<Preferences> = {
  preferredLanguages: ['fr'],
  hideOtherLanguages: true,
  includeVostfr: true,
  audioVersionOrder: [...AUDIO_VERSIONS],
  hideAdult: true,
  showUntaggedVod: false,
  showPredictions: false,
  matchNight: true,
  haptics: true,
  adBlock: true,
  seasonThemes: true,
  theme: 'dark',
  onboardingCompleted: false,
  region: null,
  uiLanguage: 'auto',
  units: 'auto',
};
