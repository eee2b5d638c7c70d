/*
 * Serves a finished build from its folder. A path that names a file gets that file streamed; any
 * other gets the page, with the caller's head put in, so that the app can read the route itself.
 * Missing files of the hashed folders are the exception, and get a 404.
 */
import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, resolve, sep } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { refuse } from './refuse';

const CONTENT_TYPES = new Map([
  ['.js', 'text/javascript; charset=utf-8'],
  ['.css', 'text/css; charset=utf-8'],
  ['.json', 'application/json'],
  ['.wasm', 'application/wasm'],
  ['.png', 'image/png'],
  ['.jpg', 'image/jpeg'],
  ['.webp', 'image/webp'],
  ['.svg', 'image/svg+xml'],
  ['.ico', 'image/x-icon'],
  ['.ttf', 'font/ttf'],
]);

/** Files in these folders carry a hash of their content in their name. */
const HASHED_FOLDERS = /^\/(_expo|assets)\//;

/**
 * The path is still percent-encoded; findFile decodes it.
 */
type Wanted = { root: string; path: string; pageHead: string };

/** Answers with a file of the build, or with the page: every other path is one of the app's routes. */
export async function serveBuild(
  { root, path, pageHead }: Wanted,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (request.method !== 'GET' && request.method !== 'HEAD') return refuse(response, 405);
  // Asked for by name, the page must still go through sendPage, or it would lack its head.
  const file = path === '/index.html' ? null : await findFile(root, path);
  const isHashed = HASHED_FOLDERS.test(path);
  // A missing script answered with the page would arrive as HTML with status 200.
  if (!file && isHashed) return refuse(response, 404);
  if (!file) return sendPage(await readFile(join(root, 'index.html'), 'utf8'), pageHead, response);
  response.writeHead(200, {
    'content-type': CONTENT_TYPES.get(extname(file.path)) ?? 'application/octet-stream',
    'content-length': file.size,
    'cache-control': isHashed ? 'max-age=31536000, immutable' : 'no-cache',
  });
  await pipeline(createReadStream(file.path), response);
}

export function sendPage(page: string, pageHead: string, response: ServerResponse): void {
  response.writeHead(200, {
    'content-type': 'text/html; charset=utf-8',
    'cache-control': 'no-store',
    'referrer-policy': 'no-referrer',
    'x-frame-options': 'DENY',
  });
  response.end(page.replace('</head>', `${pageHead}</head>`));
}

async function findFile(root: string, urlPath: string): Promise<{ path: string; size: number } | null> {
  try {
    const path = resolve(root, `.${decodeURIComponent(urlPath)}`);
    // The separator matters: for the root "/b/root", "/b/root-secret.txt" begins with the same
    // letters but lies outside.
    if (!path.startsWith(resolve(root) + sep)) return null;
    const found = await stat(path);
    return found.isFile() ? { path, size: found.size } : null;
  } catch {
    // Malformed escapes, null bytes and missing files all end here, and count as not found.
    return null;
  }
}
