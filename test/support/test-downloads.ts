/*
 * Lets a test play both the server and the phone for the download service. When the service
 * fetches, `Device` records the request as a `Call` that stays open until the test answers it,
 * sends bytes and ends it. The bytes pass through the real transport into a sink that adds up
 * their sizes. Time moves by a `DrivenClock`, which also rings the notices. Many helpers end by
 * waiting one turn of the event loop, so that the service can react before the test looks.
 */
import { setImmediate as nextTurn } from 'node:timers/promises';
import { AdultLock, memorySecretStore, type NotificationPort, type ScheduledNotice } from '@/core/device';
import {
  createStreamingTransport,
  type DownloadAdapters,
  type DownloadEvent,
  DownloadService,
  type DownloadServiceDeps,
  GB,
  type NetworkKind,
} from '@/core/downloads';
import type { DownloadRow } from '@/core/store';
import { DrivenClock } from './driven-clock';
import { openTestStore } from './store';
import { requestOf } from './test-player';

/**
 * The total a server announces unless `accept` is given another.
 */
export const FILM_BYTES = 400_000;

/** A request that waits for the test to play the server. */
type Call = {
  /** The film's id, and the first byte asked for. */
  asked: string;
  answer(status: number, headers?: Record<string, string>): Promise<void>;
  /** Answers as a server that honours ranges. */
  accept(total?: number): Promise<void>;
  send(bytes: number): Promise<void>;
  end(): Promise<void>;
};

/**
 * The download service and its real transport over a real store, a driven clock, and a device
 * that only keeps the sizes of its files. Every title exists, except second episodes.
 */
export async function createTestDownloads() {
  const clock = new DrivenClock();
  const secrets = memorySecretStore();
  const device = new Device();
  const notifications = new Notifications(clock);
  const events: DownloadEvent[] = [];
  // `satisfies` checks the shape but keeps the exact types, so a test can reach
  // `notifications.rung` or `isAllowed`.
  const deps = {
    store: await openTestStore(),
    secrets,
    adult: new AdultLock({ secrets, now: clock.now }),
    adapters: device.adapters,
    notifications,
    now: clock.now,
    timers: clock,
    vod: {
      movieRequest: async (id) => requestOf('movie', id, `${id}.mp4`),
      episodeRequest: async (seriesId, season, episode) =>
        episode === 2
          ? null
          : requestOf('series-episode', `${seriesId}:s${season}e${episode}`, 'episode.mp4'),
    },
  } satisfies DownloadServiceDeps;

  /** As when the app is opened. */
  async function launch(): Promise<DownloadService> {
    const service = new DownloadService(deps);
    // Listens before `start`, so events sent while starting are kept too. Each launch adds to the
    // same list.
    service.onEvent((event) => events.push(event));
    await service.start();
    await nextTurn();
    return service;
  }

  // `add` and `download` stay with this first service, even after a test has called `launch`
  // again.
  const downloads = await launch();
  async function add(...ids: string[]): Promise<void> {
    for (const id of ids) await downloads.enqueueMovie(id);
    await nextTurn();
  }
  return {
    ...deps,
    downloads,
    clock,
    device,
    events,
    launch,
    add,
    async download(id: string): Promise<void> {
      await add(id);
      await device.deliver();
    },
    async wait(durationMs: number): Promise<void> {
      await clock.advance(durationMs);
      await nextTurn();
    },
    row: (id: string): Promise<DownloadRow | null> => deps.store.downloads.get(id),
  };
}

class Device {
  readonly sizes = new Map<string, number>();
  readonly calls: Call[] = [];
  capacity = 100 * GB;
  canDelete = true;
  /**
   * One callback is kept: a later `watch` takes the place of the earlier.
   */
  private onNetwork: ((kind: NetworkKind) => void) | null = null;

  readonly adapters: DownloadAdapters = {
    files: {
      ensureFolder: async () => {},
      pathOf: (name) => name,
      playUriOf: (name) => `file:///${name}`,
      size: async (name) => this.sizes.get(name) ?? null,
      // Throws before touching the size, so a file that can't be removed still counts in
      // `freeBytes`.
      remove: async (name) => {
        if (!this.canDelete) throw new Error('Busy');
        this.sizes.delete(name);
      },
      list: async () => [...this.sizes.keys()],
      freeBytes: async () => [...this.sizes.values()].reduce((free, size) => free - size, this.capacity),
      saveImage: async (_, name) => Boolean(this.sizes.set(name, 1)),
    },
    network: {
      current: async () => 'wifi',
      watch: (callback) => {
        this.onNetwork = callback;
        return () => {};
      },
    },
    transport: createStreamingTransport({
      fetch: (url, { headers, signal }) => this.fetch(url, headers.Range, signal),
      sink: {
        open: async (name, mode) => {
          // Any other mode keeps the size and adds to it: with 150,000 bytes held, 250,000 more
          // make 400,000.
          if (mode === 'truncate') this.sizes.set(name, 0);
          return {
            write: async ({ length }) => void this.sizes.set(name, (this.sizes.get(name) ?? 0) + length),
            close: async () => {},
          };
        },
      },
    }),
    containers: () => ['mp4', 'mkv'],
  };

  get asked(): string[] {
    return this.calls.map(({ asked }) => asked);
  }

  get call(): Call {
    const last = this.calls.at(-1);
    if (!last) throw new Error('Nothing was asked');
    return last;
  }

  async switchTo(network: NetworkKind): Promise<void> {
    this.onNetwork?.(network);
    await nextTurn();
  }

  /** Answers the last request, and leaves its body open after so many bytes. */
  async begin(bytes: number, total?: number): Promise<void> {
    await this.call.accept(total);
    await this.call.send(bytes);
  }

  /** Answers the last request with all that remains of the film. */
  async deliver(): Promise<void> {
    // `asked` ends in the first byte wanted: for 'film@150000' this sends 400,000 - 150,000 =
    // 250,000 bytes.
    await this.begin(FILM_BYTES - Number(this.call.asked.split('@')[1]));
    await this.call.end();
  }

  private fetch(url: string, range: string | undefined, signal: AbortSignal): Promise<Response> {
    // A signal already aborted fires no further event, so the listener below would never run and
    // the request would wait for ever.
    signal.throwIfAborted();
    // 'bytes=150000-' gives 150000; no range gives 0.
    const from = Number(/\d+/.exec(range ?? '')?.[0] ?? 0);
    const response = Promise.withResolvers<Response>();
    let stream: ReadableStreamDefaultController<Uint8Array>;
    // `start` runs inside the constructor, so `stream` is set before anything uses it.
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        stream = controller;
      },
    });
    // Before an answer, the abort rejects the request. After one, that rejection does nothing and
    // the open body fails instead.
    signal.addEventListener('abort', () => {
      response.reject(signal.reason);
      stream.error(signal.reason);
    });
    // The argument is evaluated first: the response is handed over, then a turn passes for the
    // service to take it in.
    const answer: Call['answer'] = (status, headers) =>
      nextTurn(response.resolve(new Response(body, { status, headers })));
    this.calls.push({
      asked: `${/(\w+)\.mp4$/.exec(url)?.[1]}@${from}`,
      answer,
      // From byte 150,000 the header reads 'bytes 150000-399999/400000', as positions count from
      // 0. The status is 206 even from the first byte.
      accept: (total = FILM_BYTES) => answer(206, { 'content-range': `bytes ${from}-${total - 1}/${total}` }),
      send: (bytes) => nextTurn(stream.enqueue(new Uint8Array(bytes))),
      end: () => nextTurn(stream.close()),
    });
    return response.promise;
  }
}

class Notifications implements NotificationPort {
  readonly supported = true;
  readonly rung: ScheduledNotice[] = [];
  isAllowed = true;
  private readonly cancellers = new Map<string, () => void>();

  constructor(private readonly clock: DrivenClock) {}

  /**
   * Reads `isAllowed` at each call. It has to stay above `request`, which takes this function
   * while the fields are set in order.
   */
  permission = async () => (this.isAllowed ? ('granted' as const) : ('undetermined' as const));
  request = this.permission;
  pending = async () => [...this.cancellers.keys()];
  onOpen = () => () => {};

  async schedule(notice: ScheduledNotice): Promise<void> {
    // The former alarm goes first, so an id never has two, and a notice moved into the past leaves
    // none behind.
    this.cancellers.get(notice.id)?.();
    this.cancellers.delete(notice.id);
    // Like Android, which never shows what it gets too late.
    if (notice.at < this.clock.now()) return;
    const ring = () => {
      // A notice that has rung is no longer pending.
      this.cancellers.delete(notice.id);
      this.rung.push(notice);
    };
    this.cancellers.set(notice.id, this.clock.after(notice.at - this.clock.now(), ring));
  }

  /** As when a battery saver stops the app: its alarms are gone, but still listed. */
  loseAlarms(): void {
    for (const cancel of this.cancellers.values()) cancel();
  }

  async cancel(ids: readonly string[]): Promise<void> {
    for (const id of ids) {
      this.cancellers.get(id)?.();
      this.cancellers.delete(id);
    }
  }
}
