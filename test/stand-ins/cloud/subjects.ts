import type { Routes } from './route';

/** One module a subject. Each keeps its own state, which tests reach through `cloud.subjects`. */
export function createSubjects() {
  return {
    ping: { routes: { 'POST /v1/ping': () => ({ json: { ok: true } }) } },
  } satisfies Record<string, { routes: Routes }>;
}
