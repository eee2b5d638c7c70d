import { NativeModules, View, type ViewProps } from 'react-native';
import type { MediaLoadRequest } from 'react-native-google-cast';
import { Emitter } from '@/core/base';

NativeModules.RNGCSessionManager = {};

export const MediaStreamType = { BUFFERED: 'buffered', LIVE: 'live' };
export const CastState = { NOT_CONNECTED: 'notConnected', CONNECTING: 'connecting', CONNECTED: 'connected' };
export const MediaPlayerIdleReason = { ERROR: 'error', FINISHED: 'finished' };

const FILM_SECONDS = 7200;

type Session = { getCastDevice(): Promise<{ friendlyName: string }> };

const started = new Emitter<Session>();
const ended = new Emitter();
const connectionStates = new Emitter<string>();
const statuses = new Emitter<object | null>();

/** The television at the other end: it plays whatever it is sent, and tests do the rest. */
export const receiver = {
  session: null as Session | null,
  loads: [] as MediaLoadRequest[],
  commands: [] as string[],
  /** With a text, loads are rejected with it. */
  refusal: null as string | null,
  /** Takes its time with a film: until `open`, nothing is heard of it. */
  isSlow: false,
  positionSec: 0,
  isMuted: false,
  playerState: 'idle' as string | null,
  idleReason: null as string | null,
  onProgress: null as ((positionSec: number, durationSec: number) => void) | null,

  /** Without a name, asking for it fails. */
  connect(friendlyName?: string): void {
    receiver.session = {
      getCastDevice: async () => (friendlyName ? { friendlyName } : Promise.reject(new Error('No device'))),
    };
    started.emit(receiver.session);
  },

  disconnect(): void {
    if (!receiver.session) return;
    receiver.positionSec = 0;
    receiver.report('idle', 'cancelled');
    Object.assign(receiver, { session: null, onProgress: null });
    ended.emit();
  },

  /** Out of reach. A session that can't be resumed is gone without a word. */
  lose({ canResume }: { canResume: boolean }): void {
    if (!canResume) receiver.session = null;
    connectionStates.emit(CastState.NOT_CONNECTED);
  },

  /** As on Android, the last idle reason stays, and the loading state (null) has no name. */
  report(playerState: string | null, idleReason?: string): void {
    receiver.playerState = playerState;
    receiver.idleReason = idleReason ?? receiver.idleReason;
    const { positionSec: streamPosition } = receiver;
    const mediaInfo = { streamDuration: FILM_SECONDS };
    statuses.emit({ playerState, idleReason: receiver.idleReason, streamPosition, mediaInfo });
  },

  /** What Android reports once the receiver holds no media. */
  reportNothing: () => statuses.emit(null),

  open(): void {
    receiver.report(null);
    receiver.positionSec = receiver.loads.at(-1)?.startTime ?? 0;
    receiver.report('playing');
  },

  tick(positionSec: number): void {
    receiver.positionSec = positionSec;
    receiver.onProgress?.(positionSec, 0);
  },

  reset(): void {
    receiver.disconnect();
    Object.assign(receiver, { loads: [], commands: [], refusal: null, isSlow: false, idleReason: null });
  },
};

export const CastContext = {
  onCastStateChanged: (listener: (state: string) => void) => ({
    remove: connectionStates.subscribe(listener),
  }),
  getSessionManager: () => ({
    onSessionStarted: (listener: (session: Session) => void) => ({ remove: started.subscribe(listener) }),
    onSessionResumed: () => ({ remove() {} }),
    onSessionEnded: (listener: () => void) => ({ remove: ended.subscribe(listener) }),
    getCurrentCastSession: async () => receiver.session,
    endCurrentSession: async () => receiver.disconnect(),
  }),
};

export class RemoteMediaClient {
  async loadMedia(request: MediaLoadRequest): Promise<void> {
    await obey('load');
    if (receiver.refusal) throw new Error(receiver.refusal);
    receiver.loads.push(request);
    Object.assign(receiver, { positionSec: 0, isMuted: false });
    receiver.report('idle');
    if (!receiver.isSlow) receiver.open();
  }

  play = () => obey('play');
  pause = () => obeyWithMedia('pause').then(() => receiver.report('paused'));
  stop = () => obeyWithMedia('stop').then(() => receiver.report('idle', 'cancelled'));
  seek = ({ position }: { position: number }) =>
    obeyWithMedia(`seek ${position}`).then(() => {
      receiver.positionSec = position;
    });
  setStreamMuted = (muted: boolean) =>
    obeyWithMedia(muted ? 'mute' : 'unmute').then(() => {
      receiver.isMuted = muted;
    });

  onMediaStatusUpdated(listener: (status: object | null) => void) {
    return { remove: statuses.subscribe(listener) };
  }

  /** As on Android, ticks are asked of the session of the moment, and end with it. */
  onMediaProgressUpdated(listener: typeof receiver.onProgress): void {
    if (receiver.session) receiver.onProgress = listener;
  }
}

export function CastButton(props: ViewProps) {
  return <View {...props} />;
}

async function obey(command: string): Promise<void> {
  if (!receiver.session) throw new Error('No session');
  receiver.commands.push(command);
}

async function obeyWithMedia(command: string): Promise<void> {
  const hasMedia = receiver.playerState !== null && receiver.playerState !== 'idle';
  await obey(command);
  if (!hasMedia) throw new Error('Invalid player state');
}
