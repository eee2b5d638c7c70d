/**
 * Decides what to do with a server's answer to a request for the rest of a partly downloaded file.
 * The offset on disk goes out as a `Range` header, and the status and `Content-Range` that come
 * back are judged against that same offset: append, start over, finish or fail. Sizes that can't
 * be read are null throughout, never zero.
 */
const MIN_VIDEO_BYTES = 100_000;
const CONTENT_RANGE = /^bytes +(?:(\d+)-(\d+)|\*)\/(?:(\d+)|\*)$/i;

type ContentRange = { start: number | null; end: number | null; total: number | null };

/** `total` is the size of the whole file. */
export type RangeVerdict =
  | { kind: 'append'; offset: number; total: number | null }
  | { kind: 'restart'; total: number | null }
  | { kind: 'done'; total: number }
  | { kind: 'fail'; reason: 'unavailable' | 'network'; status: number };

export type HeaderReader = (name: string) => string | null;

export function rangeRequestHeaders(
  headers: Readonly<Record<string, string>>,
  offset: number,
): Record<string, string> {
  return offset > 0 ? { ...headers, Range: `bytes=${Math.floor(offset)}-` } : { ...headers };
}

function parseContentRange(text: string | null | undefined): ContentRange | null {
  const match = CONTENT_RANGE.exec(text?.trim() ?? '');
  if (!match) return null;
  const [, start, end, total] = match;
  return { start: toByteCount(start), end: toByteCount(end), total: toByteCount(total) };
}

export function judgeResponse(offset: number, status: number, header: HeaderReader): RangeVerdict {
  if (status === 200) return { kind: 'restart', total: contentLengthOf(header) };
  const { start = null, total = null } = parseContentRange(header('content-range')) ?? {};
  if (status === 206) {
    // Without a readable start, the body can't be placed in the file. Its length is the whole size
    // only if everything was asked for; from 500 on, it may be just the remainder.
    if (start === null) return { kind: 'restart', total: offset === 0 ? contentLengthOf(header) : null };
    return start === offset ? { kind: 'append', offset, total } : { kind: 'restart', total };
  }
  if (status === 416)
    return offset > 0 && total === offset ? { kind: 'done', total } : { kind: 'restart', total };
  return { kind: 'fail', reason: status >= 400 && status <= 499 ? 'unavailable' : 'network', status };
}

/** Whether the body of a "restart" is known to begin with the file's first byte. */
export function startsTheFile(offset: number, status: number, header: HeaderReader): boolean {
  if (status !== 206) return status === 200;
  // An unreadable start is taken to be the offset asked for, so it passes only at 0.
  return (parseContentRange(header('content-range'))?.start ?? offset) === 0;
}

export function looksLikeErrorPage(contentType: string | null, length: number | null): boolean {
  return /^text\/|json|xml/i.test(contentType ?? '') || (length !== null && length < MIN_VIDEO_BYTES);
}

export function contentLengthOf(header: HeaderReader): number | null {
  return toByteCount(header('content-length'));
}

function toByteCount(text: string | null | undefined): number | null {
  // Empty text must not reach `Number`, which would make it 0.
  const count = text ? Number(text) : Number.NaN;
  return Number.isFinite(count) && count >= 0 ? count : null;
}
