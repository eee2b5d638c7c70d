/*
 * Downloads one file over HTTP and resumes from the bytes already on disk. The request asks for
 * the missing range, the answer's headers decide whether to append, start over, finish or fail,
 * and the body is then copied to the file. The position and the total are shared by these steps
 * and end up in the result, whatever the outcome. Admission is asked before the file is opened, so
 * a refusal there leaves the old bytes alone.
 */
import { discardBody, liftAccount } from '@/core/sources';
import type {
  DownloadTransport,
  FileSink,
  FileWriter,
  TransportFailure,
  TransportOutcome,
  TransportRequest,
  TransportResult,
} from './download-adapters';
import { GatheringWriter } from './gathering-writer';
import {
  contentLengthOf,
  judgeResponse,
  looksLikeErrorPage,
  rangeRequestHeaders,
  startsTheFile,
} from './range-verdict';

/** A body without a size is admitted again each time it has grown by this much. */
const GROWTH_STEP_BYTES = 10_000_000;

type StreamingAnswer = Pick<Response, 'status' | 'headers'> & { body: ReadableStream<Uint8Array> | null };

/** Follows redirects, and rejects with an abort error when the signal is aborted. */
type StreamingFetch = (
  url: string,
  init: { headers: Record<string, string>; signal: AbortSignal },
) => Promise<StreamingAnswer>;

type TransportDeps = { fetch: StreamingFetch; sink: FileSink };

export function createStreamingTransport(deps: TransportDeps): DownloadTransport {
  // A new Transfer per call, because position and total belong to a single request.
  return { run: (request) => new Transfer(deps, request).run() };
}

class Transfer {
  /**
   * The offset of the next byte to write. It starts at resumeFrom, falls to 0 when the file must
   * start over, and grows with the chunks written.
   */
  private position: number;
  private total: number | null = null;

  constructor(
    private readonly deps: TransportDeps,
    private readonly request: TransportRequest,
  ) {
    this.position = request.resumeFrom;
  }

  async run(): Promise<TransportResult> {
    const outcome = await this.download().catch((error: unknown): TransportOutcome => {
      // An aborted signal wins over the kind of error, since a fetch may reject with something
      // other than an AbortError.
      const isAbort = this.request.signal.aborted || (error instanceof Error && error.name === 'AbortError');
      return isAbort ? { outcome: 'aborted' } : failed('network');
    });
    return { ...outcome, bytesDone: this.position, bytesTotal: this.total };
  }

  private async download(): Promise<TransportOutcome> {
    const { signal } = this.request;
    const { url, headers } = liftAccount(this.request.url, this.request.headers ?? {});
    const offset = this.position;
    const answer = await this.deps.fetch(url, { headers: rangeRequestHeaders(headers, offset), signal });
    // The body is discarded on every path, also when it was refused unread, and before a second
    // request goes out.
    const outcome = await this.receive(answer).finally(() => discardBody(answer));
    if (outcome !== 'misplaced') return outcome;
    // The position is now 0, so this asks for the whole file.
    return offset > 0 ? this.download() : failed('network');
  }

  /** "misplaced": the file has to start over, and this body is not its beginning. */
  private async receive({ status, headers, body }: StreamingAnswer): Promise<TransportOutcome | 'misplaced'> {
    const header = (name: string) => headers.get(name);
    const offset = this.position;
    const verdict = judgeResponse(offset, status, header);
    if (verdict.kind === 'fail') return failed(verdict.reason);
    this.total = verdict.total;

    if (verdict.kind !== 'restart' && offset > 0) {
      const { knownTotal = null } = this.request;
      // A server may hide the total with "*"; the one known before then takes its place and the
      // check below passes.
      this.total ??= knownTotal;
      // Another size means another file, whose end doesn't fit the beginning we have.
      if (knownTotal !== null && this.total !== knownTotal) {
        this.position = 0;
        return 'misplaced';
      }
    }
    if (verdict.kind === 'done') return { outcome: 'complete' };

    if (verdict.kind === 'restart') {
      this.position = 0;
      // Takes the offset that was asked for, not the new position. A 206 from byte 0 is the
      // beginning and can be used; one from byte 500 can't.
      if (!startsTheFile(offset, status, header)) return 'misplaced';
      const length = this.total ?? contentLengthOf(header);
      if (looksLikeErrorPage(header('content-type'), length)) {
        // Otherwise the size of the error page would be reported as the size of the film.
        this.total = null;
        return failed('unavailable');
      }
    }

    const remainingBytes = this.total === null ? null : Math.max(0, this.total - this.position);
    // null lets the transfer go on, and so does a request without an admit function.
    const refusal = await this.request.admit?.(remainingBytes, this.position);
    if (refusal) return failed(refusal);
    if (!body) return failed('network');

    // From byte 0 even an "append" empties the file: it may hold the bytes that no longer fit.
    const mode = this.position > 0 ? 'append' : 'truncate';
    const file = await this.deps.sink.open(this.request.path, mode).catch(() => null);
    if (!file) return failed('space');
    const writer = new GatheringWriter(file);
    const reader = body.getReader();
    let outcome: TransportOutcome;
    let isClosed: boolean;
    try {
      outcome = await this.copy(reader, writer);
    } finally {
      // The lock has to go before the body is discarded, as a locked stream can't be cancelled.
      reader.releaseLock();
      // Closing also after a failed copy keeps the bytes that are still gathered in memory, so a
      // later run can resume behind them.
      isClosed = await succeeds(writer.close());
    }
    // A host may only commit the bytes when the file is closed.
    return isClosed || outcome.outcome !== 'complete' ? outcome : failed('space');
  }

  private async copy(
    reader: ReadableStreamDefaultReader<Uint8Array>,
    writer: FileWriter,
  ): Promise<TransportOutcome> {
    let nextCheckAt = this.position + GROWTH_STEP_BYTES;
    for (let chunk = await reader.read(); !chunk.done; chunk = await reader.read()) {
      if (chunk.value.length === 0) continue;
      if (!(await succeeds(writer.write(chunk.value)))) return failed('space');
      // Moves after the write, so a rejected chunk isn't counted.
      this.position += chunk.value.length;
      this.request.onProgress(this.position, this.total);
      // Without a total, admission is asked for 10 MB more each time. If a chunk ends at
      // 10,004,000, the next check comes at 20,004,000.
      if (this.total === null && this.position >= nextCheckAt) {
        const refusal = await this.request.admit?.(GROWTH_STEP_BYTES, this.position);
        if (refusal) return failed(refusal);
        nextCheckAt = this.position + GROWTH_STEP_BYTES;
      }
    }
    // Comes before the size check: a body that ends quietly on an abort, with no total known,
    // would otherwise count as complete.
    if (this.request.signal.aborted) return { outcome: 'aborted' };
    // With no size from anywhere, the end of the body is the end of the file.
    this.total ??= this.position;
    return this.position >= this.total ? { outcome: 'complete' } : failed('network');
  }
}

function failed(failure: TransportFailure): TransportOutcome {
  return { outcome: 'failed', failure };
}

/**
 * Turns a rejection into false, so a disk error is reported as a lack of space and isn't caught in
 * run as a network failure.
 */
function succeeds(work: Promise<void>): Promise<boolean> {
  return work.then(
    () => true,
    () => false,
  );
}
