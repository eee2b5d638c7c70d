/** The embedder's error messages are written for the user, so they are passed on unchanged. */
export function failureMessage(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}
