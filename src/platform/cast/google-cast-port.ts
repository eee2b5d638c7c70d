import {
  type CastContext,
  type CastSession,
  CastState as ConnectionState,
  type MediaStatus,
  type RemoteMediaClient,
  type SessionManager,
} from 'react-native-google-cast';
import { Emitter, type Logger, orNull, redactText } from '@/core/base';
import type { CastEvent, CastMedia, CastState } from '@/core/playback';
import { castLoadRequest, castStatusEvents, toDurationMs, toPositionMs } from './cast-records';
import type { HostCastPort } from './google-cast.types';

const PROGRESS_INTERVAL_SEC = 1;

type Subscription = { remove(): void };

export class GoogleCastPort implements HostCastPort {
  private readonly events = new Emitter<CastEvent>();
  private readonly sessions: SessionManager;
  private readonly subscriptions: Subscription[];
  private session: CastSession | null = null;
  /** The media whose load is the latest. */
  private media: CastMedia | null = null;
  /** Until the receiver opens the latest media, it still reports how the one before ended. */
  private isOpened = false;
  /** The latest media was given up before the receiver had opened it. Until then, the receiver refuses to stop. */
  private isToStop = false;
  private state: CastState = 'idle';
  private durationMs: number | null = null;
  private isReleased = false;

  constructor(
    context: Pick<typeof CastContext, 'getSessionManager' | 'onCastStateChanged'>,
    private readonly client: RemoteMediaClient,
    private readonly logger: Logger,
  ) {
    const sessions = context.getSessionManager();
    this.sessions = sessions;
    this.subscriptions = [
      context.onCastStateChanged((state) => this.onConnectionState(state)),
      sessions.onSessionStarted((session) => void this.onConnected(session)),
      sessions.onSessionResumed((session) => void this.onConnected(session)),
      sessions.onSessionEnded(() => this.onDisconnected()),
      client.onMediaStatusUpdated((status) => this.onStatus(status)),
    ];
    this.ask(async () => {
      const session = await sessions.getCurrentCastSession();
      if (session) await this.onConnected(session);
    });
  }

  load(media: CastMedia): void {
    this.media = media;
    this.isOpened = false;
    this.isToStop = false;
    this.client.loadMedia(castLoadRequest(media)).catch((error: unknown) => {
      // A load is also rejected when a newer one replaces it.
      if (this.media !== media) return;
      this.media = null;
      // The receiver may quote the address, password included.
      const detail = redactText(error instanceof Error ? error.message : String(error));
      this.events.emit({ type: 'error', detail });
    });
  }

  play(): void {
    this.ask(() => this.client.play());
  }

  pause(): void {
    this.ask(() => this.client.pause());
  }

  seek(positionMs: number): void {
    this.ask(() => this.client.seek({ position: positionMs / 1000 }));
  }

  setMuted(muted: boolean): void {
    this.ask(() => this.client.setStreamMuted(muted));
  }

  stop(): void {
    this.isToStop ||= this.media !== null && !this.isOpened;
    this.media = null;
    this.state = 'idle';
    this.ask(() => this.client.stop());
  }

  disconnect(): void {
    this.ask(() => this.sessions.endCurrentSession(true));
  }

  subscribe(listener: (event: CastEvent) => void): () => void {
    return this.events.subscribe(listener);
  }

  release(): void {
    this.isReleased = true;
    this.events.clear();
    for (const subscription of this.subscriptions.splice(0)) subscription.remove();
  }

  private async onConnected(session: CastSession): Promise<void> {
    if (this.isReleased) return;
    this.session = session;
    // The interval belongs to a session's own media client: set any earlier, it would never fire. The client
    // drops its previous listener by itself.
    this.client.onMediaProgressUpdated(
      (position, duration) => this.onProgress(position, duration),
      PROGRESS_INTERVAL_SEC,
    );
    const device = await orNull(() => session.getCastDevice(), this.logger, 'device_not_named');
    if (this.session === session)
      this.events.emit({ type: 'connected', deviceName: device?.friendlyName ?? null });
  }

  /**
   * The module keeps silent about a session that was interrupted and can't be resumed. One that may still be
   * resumed goes on: the television is playing.
   */
  private onConnectionState(state: ConnectionState): void {
    const { session } = this;
    if (!session || state === ConnectionState.CONNECTED || state === ConnectionState.CONNECTING) return;
    this.ask(async () => {
      const isLost = !(await this.sessions.getCurrentCastSession());
      if (isLost && this.session === session) this.onDisconnected();
    });
  }

  private onDisconnected(): void {
    this.session = null;
    this.media = null;
    this.isToStop = false;
    this.state = 'idle';
    this.durationMs = null;
    this.events.emit({ type: 'disconnected', positionMs: null });
  }

  private onStatus(status: MediaStatus | null): void {
    if (status && status.playerState !== 'idle') this.isOpened = true;
    // While it loads, its state has no name.
    if (this.isToStop && this.isOpened && status?.playerState) {
      this.isToStop = false;
      this.stop();
    }
    for (const event of castStatusEvents(status)) {
      if (event.type === 'status') {
        this.state = event.state;
        this.durationMs = event.durationMs;
      }
      if (event.type === 'status' || this.isOpened) this.events.emit(event);
    }
  }

  private onProgress(positionSec: number, durationSec: number): void {
    const { state } = this;
    if (state === 'idle' || state === 'loading') return;
    const durationMs = toDurationMs(durationSec) ?? this.durationMs;
    this.events.emit({ type: 'status', state, positionMs: toPositionMs(positionSec), durationMs });
  }

  /** A receiver refuses what it can't do at the moment, such as "play" while it loads; its status says the rest. */
  private ask(command: () => Promise<unknown>): void {
    command().catch((error: unknown) => this.logger.debug('command_refused', { error }));
  }
}
