import type { ServerResponse } from 'node:http';

/** Once an answer has begun, cutting the connection is the only way left to say that it failed. */
export function refuse(response: ServerResponse, status: number): void {
  if (response.headersSent) response.destroy();
  else response.writeHead(status, { 'cache-control': 'no-store' }).end();
}
