import { IvroError } from '@/core/base';

/** `addSource` failed after it had stored the source, which is now listed as failed. */
export class SourceStoredError extends IvroError {
  constructor(
    readonly sourceId: string,
    failure: IvroError,
  ) {
    super(failure.kind, failure.message, failure.cause);
  }
}

/** The source that a failed `addSource` left behind, for the `retryOf` of the next draft. */
export function storedSourceIdOf(error: unknown): string | null {
  return error instanceof SourceStoredError ? error.sourceId : null;
}

export function unknownSource(): IvroError {
  return new IvroError('invalid-playlist', 'Unknown source');
}

export function missingSecret(): IvroError {
  return new IvroError('invalid-credentials', 'Missing source secret');
}

export function toImportFailure(error: unknown): IvroError {
  return error instanceof IvroError ? error : new IvroError('storage', 'Import failed', error);
}
