import { createContext, useContext } from 'react';
import type { PlayRequest, Preferences } from '@/core/base';
import type { ImportResult, SourceDraft, SourceEdit } from '@/core/import';
import type { DecoratedChannel } from '@/core/library';
import type { PlayerController, ZapDirection } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import type { HostPlatform } from '@/platform';
import type { AlertExplanation } from './alerts/alert-permission';
import type { ImportActivity, ImportJob } from './import-tracker';
import type { FollowedStore } from './stores/value-store';
import type { VersionStore } from './stores/version-store';
import type { VisibleItem } from './stores/visible-reporter';

/** What every screen and overlay reads. Its functions and stores keep their identity for the whole run. */
export type AppContext = {
  platform: HostPlatform;
  services: IvroServices;
  player: PlayerController;

  prefs: Preferences;
  updatePreferences(patch: Partial<Preferences>): Promise<void>;

  /** Screens reload their data when it changes. A covered screen sees the change when it returns. */
  version: number;
  /** Increments `version`, once for all the calls made close together. */
  refresh(): void;
  /** Bumped when audio languages of films were learnt in the background: see `useVodLanguagesVersion`. */
  vodLanguages: VersionStore;

  /** A failed start shows its own error and also rejects; the caller is free to ignore the promise. */
  playChannel(channel: DecoratedChannel, list?: readonly DecoratedChannel[]): Promise<void>;
  /** False when there is nothing to play, or when a newer intent came first. Fails like `playChannel`. */
  playRequest(request: PlayRequest | null): Promise<boolean>;
  /** What is tapped while the request is prepared wins. `failureText` replaces the usual messages. Never rejects. */
  playVod(request: Promise<PlayRequest | null>, failureText?: string): Promise<boolean>;
  zap(step: ZapDirection): void;
  canZap: boolean;
  zapList: readonly DecoratedChannel[];

  /** It moves too often to be a plain field: follow it with `useImportActivity`. */
  importActivity: FollowedStore<ImportActivity | null>;
  runImport<Result>(label: string, job: ImportJob<Result>): Promise<Result>;
  addSource(draft: SourceDraft, label: string): Promise<ImportResult>;
  updateSource(sourceId: string, edit: SourceEdit, label: string): Promise<ImportResult>;

  /** Films and series on screen are the first whose files are examined. */
  reportVisible(item: VisibleItem): void;
  /**
   * When it returns false, it has already told the user why. `explain` replaces the default text about
   * kick-offs.
   */
  ensureAlertPermission(explain?: AlertExplanation): Promise<boolean>;
};

export const AppContextSlot = createContext<AppContext | null>(null);

export function useApp(): AppContext {
  const app = useContext(AppContextSlot);
  if (!app) throw new Error('useApp outside AppStateProvider');
  return app;
}
