/**
 * Exports Node's own `fetch`, which the test environment keeps as `nodeFetch`.
 */
declare const nodeFetch: typeof globalThis.fetch;

export const fetch = nodeFetch;
