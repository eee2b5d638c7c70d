/** `body` is not set: it is the system's own sans-serif face. */
export type Fonts = { readonly display: string; readonly body: undefined; readonly mono: string };
