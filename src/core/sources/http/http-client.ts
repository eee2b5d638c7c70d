export type HttpOptions = {
  /** Limits the wait for the response headers; the body only has an idle timeout. */
  timeoutMs?: number;
  headers?: Readonly<Record<string, string>>;
  signal?: AbortSignal;
  redirect?: 'follow' | 'manual';
};

export type HttpResponse = {
  /** 0 when the platform hides a redirect that was not followed. */
  readonly status: number;
  readonly ok: boolean;
  /** The final address, after the redirects that were followed. */
  readonly url: string;
  header(name: string): string | null;
  readonly body: ReadableStream<Uint8Array> | null;
  text(): Promise<string>;
  bytes(): Promise<Uint8Array>;
};

/** Never rejects because of a status: only a request that gets no response rejects. */
export interface HttpClient {
  get(url: string, options?: HttpOptions): Promise<HttpResponse>;
  post?(url: string, body: string, options?: HttpOptions): Promise<HttpResponse>;
}
