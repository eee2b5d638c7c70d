import { type Reply, type Route, type Routes, refusal } from '@test/stand-ins/cloud/route';
import { isRecord, sumBy } from '@/core/base';

const SPACE_ID = /^[0-9a-f]{64}$/;
const MAX_BLOB_CHARS = 262_144;

type StoredBlob = { seq: number; blob: string };
type Call = Record<string, unknown> & { space: string; query: URLSearchParams };

/** Keeps the sealed blobs of each space. Tests may lower its limits. */
export class SyncMailbox {
  readonly spaces = new Map<string, StoredBlob[]>();
  blobsPerPage = 50;
  maxBlobs = 500;
  maxBytes = 8 * 1024 * 1024;
  // One count for all spaces, so that a space that is erased and used again never reuses a number. It starts at the
  // time: a device also remembers the last number of an earlier run, and only asks for what came later.
  private lastSeq = Date.now();

  readonly routes: Routes = {
    'POST /v1/sync/push': inSpace((call) => this.push(call)),
    'POST /v1/sync/pull': inSpace((call) => this.pull(call)),
    'POST /v1/sync/delete': inSpace(({ space }) => {
      this.spaces.delete(space);
      return { json: { ok: true } };
    }),
  };

  private push({ space, blob, replaceThrough }: Call): Reply {
    if (typeof blob !== 'string') return refusal(400, 'bad_request');
    if (blob.length > MAX_BLOB_CHARS) return refusal(413, 'too_large');
    const held = this.spaces.get(space) ?? [];
    const kept = typeof replaceThrough === 'number' ? held.filter(({ seq }) => seq > replaceThrough) : held;
    const blobs = [...kept, { seq: this.lastSeq + 1, blob }];
    const usage = usageOf(blobs);
    if (usage.blobs > this.maxBlobs || usage.bytes > this.maxBytes) {
      return { status: 413, json: { error: 'space_full', usage: usageOf(held) } };
    }
    this.spaces.set(space, blobs);
    return { json: { seq: ++this.lastSeq, usage } };
  }

  private pull({ space, query }: Call): Reply {
    const since = Number(query.get('since'));
    const held = this.spaces.get(space) ?? [];
    const waiting = held.filter(({ seq }) => seq > since);
    const blobs = waiting.slice(0, this.blobsPerPage);
    const cursor = blobs.at(-1)?.seq ?? since;
    return { json: { blobs, more: waiting.length > blobs.length, cursor, usage: usageOf(held) } };
  }
}

function inSpace(handle: (call: Call) => Reply): Route {
  return ({ json, query }) =>
    isRecord(json) && typeof json.space === 'string' && SPACE_ID.test(json.space)
      ? handle({ ...json, space: json.space, query })
      : refusal(400, 'bad_request');
}

function usageOf(blobs: readonly StoredBlob[]) {
  return { blobs: blobs.length, bytes: sumBy(blobs, ({ blob }) => blob.length) };
}
