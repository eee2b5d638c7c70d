import Constants from 'expo-constants';
import type { ComponentType } from 'react';
import {
  createLogger,
  createMemorySink,
  createTimeSlicer,
  type LogRecord,
  systemClock,
  type Timers,
} from '@/core/base';
import { CastingEngine, type PlayerEngine } from '@/core/playback';
import type { PlatformAdapters } from '@/core/services';
import { createFetchHttpClient } from '@/core/sources';
import type { SqlDriver } from '@/core/store';
import { aiPresetFromEnv } from './ai-preset';
import { googleCast } from './cast/google-cast';
import { createTvOutput, type TvOutput } from './cast/tv-output';
import { hostScrypt } from './crypto/host-scrypt';
import { installCrypto } from './crypto/install-crypto';
import type { DevAccount } from './dev-account';
import { createDownloadAdapters } from './downloads/download-adapters';
import { detectFormFactor, type FormFactor } from './form-factor';
import { type Launcher, launcher } from './launcher';
import { hostNetwork } from './network/host-network';
import { createNotificationPort } from './notifications/notification-port';
import type { PlaylistFile } from './picker/playlist-file';
import { playlistPicker } from './picker/playlist-picker';
import { appRestart } from './restart/restart';
import type { AppRestart } from './restart/restart.types';
import { createSecretStore } from './secrets/secret-store';
import { sharing } from './sharing/sharing';
import { openDeviceSqlite } from './sql/device-sqlite';
import { createHostVideo } from './video/host-video';
import type { PictureInPictureControl, VideoSurfaceProps } from './video/host-video.types';
import { yieldTurn } from './yield-turn';

const DATABASE_NAME = 'ivro.db';
const KEPT_LOG_RECORDS = 400;
const SLICE_MS = 12;
const AI_PRESET = aiPresetFromEnv(Constants.expoConfig?.extra?.aiPreset ?? {});
const VERSION = Constants.expoConfig?.version;
// What a version has read isn't read again. Under `npm run dev`, each load may come with other rules.
const RULES_VERSION = process.env.NODE_ENV === 'development' ? `${VERSION}+${Date.now()}` : VERSION;

export type HostPlatform = {
  adapters: PlatformAdapters;
  /** As the settings show it. */
  version?: string;
  engine: PlayerEngine;
  /** For the player, on a host whose usual timers stop in the background. */
  playerTimers?: Timers;
  formFactor: FormFactor;
  /** Renders the engine's picture. Mount one, and keep it mounted. */
  VideoSurface: ComponentType<VideoSurfaceProps>;
  pictureInPicture: PictureInPictureControl;
  tv: TvOutput;
  launcher?: Launcher;
  restart?: AppRestart;
  /** Null when the user picks nothing. */
  pickPlaylistFile(): Promise<PlaylistFile | null>;
  /** The newest records, oldest first. They are not stored or sent anywhere. */
  logs(): LogRecord[];
  /** True in a browser without the host's relay, where most sources can't be reached. */
  corsRestricted: boolean;
  /** Only in the browser host, and only when its server was started with an account. */
  devAccount?: () => Promise<DevAccount | null>;
  /** Releases the video player and the database. Harmless a second time, or after the store was closed. */
  close(): Promise<void>;
};

/** When it rejects, nothing is left open and it can be called again. */
export async function createHostPlatform(): Promise<HostPlatform> {
  installCrypto();
  const log = createMemorySink(KEPT_LOG_RECORDS);
  const logger = createLogger(log.sink, { minLevel: 'debug' });
  const network = hostNetwork();
  for (const { removeLeftovers } of [playlistPicker, sharing, network]) {
    try {
      removeLeftovers?.();
    } catch (error) {
      logger.warn('leftovers_not_removed', { error });
    }
  }

  const video = createHostVideo(logger.child('engine'));
  const castPort = googleCast.createGoogleCastPort(logger.child('cast'));
  const casting = castPort && new CastingEngine(video.engine, castPort);
  const engine = casting ?? video.engine;
  let sql: SqlDriver | undefined;
  async function close(): Promise<void> {
    castPort?.release();
    video.release();
    await sql?.close();
  }

  try {
    sql = await openDeviceSqlite(DATABASE_NAME);
    return {
      adapters: {
        sql,
        secrets: createSecretStore(),
        http: createFetchHttpClient(network.fetch, video.playerTimers, network.bufferBody),
        scrypt: hostScrypt,
        connectivity: null,
        capabilities: () => ({ hevc: engine.capabilities().hevc, maxQuality: '4K' }),
        slicer: createTimeSlicer(SLICE_MS, systemClock, yieldTurn),
        wakefulTimers: video.playerTimers,
        logger,
        notifications: createNotificationPort(),
        downloads: createDownloadAdapters(() => engine.capabilities().containers),
        aiPreset: AI_PRESET ?? network.cloud,
        appVersion: RULES_VERSION,
      },
      version: VERSION,
      engine,
      playerTimers: video.playerTimers,
      formFactor: detectFormFactor(),
      VideoSurface: video.VideoSurface,
      pictureInPicture: video.pictureInPicture,
      tv: createTvOutput({ casting, CastButton: googleCast.GoogleCastButton }),
      launcher,
      ...(appRestart && { restart: appRestart }),
      pickPlaylistFile: playlistPicker.pick,
      logs: log.records,
      corsRestricted: network.corsRestricted,
      ...(network.devAccount && { devAccount: network.devAccount }),
      close,
    };
  } catch (error) {
    await close();
    throw error;
  }
}
