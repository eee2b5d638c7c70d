import type { Container } from '@/core/sources';

/** What the host provides for downloads. */
export type DownloadAdapters = {
  files: DownloadFiles;
  network: NetworkMonitor;
  transport: DownloadTransport;
  /** The containers that the video engine can play, read each time a title is added. */
  containers(): readonly Container[];
};

/** For a host that can't download: an empty folder, and no way to fill it. */
export const NO_DOWNLOAD_ADAPTERS: DownloadAdapters = {
  files: {
    ensureFolder: async () => {},
    pathOf: (name) => name,
    playUriOf: (name) => name,
    size: async () => null,
    remove: async () => {},
    list: async () => [],
    freeBytes: async () => 0,
    saveImage: async () => false,
  },
  network: { current: async () => 'unknown', watch: () => () => {} },
  transport: { run: async () => ({ outcome: 'failed', failure: 'space', bytesDone: 0, bytesTotal: null }) },
  containers: () => [],
};

/** Every name is a plain file name in the downloads folder. A missing file or folder is never an error. */
export interface DownloadFiles {
  ensureFolder(): Promise<void>;
  /** Where the transport writes the file. */
  pathOf(name: string): string;
  /** Where the video engine plays the file from, or a screen shows it from. */
  playUriOf(name: string): string;
  size(name: string): Promise<number | null>;
  remove(name: string): Promise<void>;
  list(): Promise<string[]>;
  freeBytes(): Promise<number>;
  /** False on any failure. */
  saveImage(url: string, name: string): Promise<boolean>;
}

export type NetworkKind = 'offline' | 'wifi' | 'ethernet' | 'cellular' | 'unknown';

export interface NetworkMonitor {
  current(): Promise<NetworkKind>;
  watch(callback: (kind: NetworkKind) => void): () => void;
}

export interface DownloadTransport {
  /** Never rejects. */
  run(request: TransportRequest): Promise<TransportResult>;
}

export type TransportRequest = {
  /** Holds the source's credentials: never log or show it. */
  url: string;
  headers: Record<string, string> | null;
  path: string;
  /** The number of bytes already in the file. */
  resumeFrom: number;
  /** The size of the file that those bytes are the beginning of, when it is known. */
  knownTotal?: number | null;
  signal: AbortSignal;
  onProgress(bytesDone: number, bytesTotal: number | null): void;
  /**
   * Called when the response arrives, and again as a body without a size grows; null lets the transfer go on.
   * `keptBytes` is what stays in the file: 0 when it is about to be emptied.
   */
  admit?(remainingBytes: number | null, keptBytes: number): Promise<'quota' | 'space' | null>;
};

export type TransportFailure = 'network' | 'unavailable' | 'space' | 'quota';

export type TransportOutcome =
  { outcome: 'complete' | 'aborted' } | { outcome: 'failed'; failure: TransportFailure };

export type TransportResult = TransportOutcome & { bytesDone: number; bytesTotal: number | null };

export interface FileSink {
  /** Creates the file and its folders when they are missing. */
  open(path: string, mode: 'append' | 'truncate'): Promise<FileWriter>;
}

export interface FileWriter {
  write(bytes: Uint8Array): Promise<void>;
  close(): Promise<void>;
}
