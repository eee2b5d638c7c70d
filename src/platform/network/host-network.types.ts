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
  corsRestricted: boolean;
  devAccount?: () => Promise<DevAccount | null>;
};
