import type { WorkerEndpoint } from '@/core/device';
import type { DevAccount } from '@/platform/dev-account';

type HostRequest = {
  method?: string;
  body?: string;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  redirect?: RequestRedirect;
};

/** Streams bodies, and sends whatever headers it is given. */
export type HostFetch = (url: string, request?: HostRequest) => Promise<Response>;

export type HostNetwork = {
  fetch: HostFetch;
  /** For bodies that may be read more slowly than they come, where `fetch` has no back-pressure. */
  bufferBody?: (body: ReadableStream<Uint8Array>, signal: AbortSignal) => ReadableStream<Uint8Array>;
  /** Deletes the files of bodies that an earlier run was killed before it had read. */
  removeLeftovers?: () => void;
  corsRestricted: boolean;
  devAccount?: () => Promise<DevAccount | null>;
  /** The cloud service that the browser host's server brings along. */
  cloud?: WorkerEndpoint | null;
};
