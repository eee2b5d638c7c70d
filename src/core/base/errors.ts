import { redactText } from './redaction';
import { oneOf } from './values';

const FAILURE_KINDS = [
  'no-internet',
  'source-unavailable',
  'stream-unavailable',
  'epg-unavailable',
  'vod-unavailable',
  'replay-unavailable',
  'invalid-credentials',
  'invalid-playlist',
  'storage',
  'unexpected',
] as const;

export type FailureKind = (typeof FAILURE_KINDS)[number];

/** The message is for diagnostics; the user reads `failureCopy` of the kind. */
export class IvroError extends Error {
  override readonly name = 'IvroError';
  readonly kind: FailureKind;

  constructor(kind: FailureKind, message: string, cause?: unknown) {
    super(redactText(message), cause === undefined ? undefined : { cause });
    this.kind = kind;
  }
}

export function toFailureKind(error: unknown): FailureKind {
  return error instanceof IvroError ? error.kind : 'unexpected';
}

export function parseFailureKind(text: string | null): FailureKind | null {
  return oneOf(text, FAILURE_KINDS);
}

/** Whatever was thrown, as one line that is safe to show: no credentials, no cause. */
export function describeError(error: unknown): string {
  return redactText(error instanceof Error ? `${error.name}: ${error.message}` : String(error));
}
