import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';

/** A stand-in's server. A request that it fails to handle loses its connection. */
export abstract class LoopbackServer {
  url = '';

  private readonly server = createServer((request, response) => {
    this.handle(request, response).catch((error) => response.destroy(error));
  });

  async listen(port: number): Promise<void> {
    await once(this.server.listen(port, '127.0.0.1'), 'listening');
    // Read back from the socket, because port 0 lets the system choose a free one.
    this.url = `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  async close(): Promise<void> {
    const closed = once(this.server.close(), 'close');
    // Closing alone waits for open responses, and one that never ends would hold it up for good.
    this.server.closeAllConnections();
    await closed;
  }

  protected abstract handle(request: IncomingMessage, response: ServerResponse): Promise<void>;
}
