/** The embedder words its failures for the user, so they are passed on as they are. */
export function failureMessage(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}
