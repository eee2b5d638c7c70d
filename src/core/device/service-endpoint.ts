import { isSameJson, type Logger, orNull } from '@/core/base';
import type { EndpointReader, WorkerEndpoint } from './worker-endpoint';

/** The cloud service that a reader calls. */
export class ServiceEndpoint {
  private called: WorkerEndpoint | null = null;

  constructor(private readonly deps: { endpoint: EndpointReader; logger?: Logger }) {}

  /** Null when no service is set. */
  async forCall(): Promise<WorkerEndpoint | null> {
    const endpoint = await this.current();
    this.called = endpoint ?? this.called;
    return endpoint;
  }

  /** Whether the user has set another address or key since the last call. */
  async hasChanged(): Promise<boolean> {
    const endpoint = await this.current();
    return endpoint !== null && !isSameJson(endpoint, this.called);
  }

  private current(): Promise<WorkerEndpoint | null> {
    return orNull(this.deps.endpoint, this.deps.logger, 'endpoint_unreadable');
  }
}
