/*
 * Answers the app's file calls with Node's synchronous ones, on real paths under `storage.root`. A
 * `File` or `Directory` holds nothing but its path in `uri`, so `exists` and `size` ask the disk
 * each time. `create` and the handle from `open` heed `storage.freeBytes`; `write` and `copy`
 * don't.
 */
import * as fs from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import { storage } from './storage';

export const FileMode = { ReadOnly: 'r', Append: 'a', Truncate: 'w' };

class Entry {
  readonly uri: string;

  constructor(...parts: (string | Entry)[]) {
    const [first = '', ...others] = parts.map((part) => (typeof part === 'string' ? part : part.uri));
    this.uri = others.length > 0 ? join(first, ...others) : first;
  }

  get name() {
    return basename(this.uri);
  }

  get exists() {
    return fs.existsSync(this.uri);
  }

  delete() {
    fs.rmSync(this.uri, { recursive: true });
  }
}

export class Directory extends Entry {
  create() {
    fs.mkdirSync(this.uri, { recursive: true });
  }

  list() {
    return fs.readdirSync(this.uri).map((name) => new File(this, name));
  }
}

export class File extends Entry {
  get size() {
    return this.exists ? fs.statSync(this.uri).size : 0;
  }

  create({ intermediates = false, overwrite = false } = {}) {
    if (storage.freeBytes === 0) throw new Error('No space left on device');
    if (intermediates) fs.mkdirSync(dirname(this.uri), { recursive: true });
    fs.writeFileSync(this.uri, '', { flag: overwrite ? 'w' : 'wx' });
  }

  async copy(target: File) {
    // Read before the wait and written after it, so a target that turns up in between makes the
    // copy fail.
    const content = storage.documents.get(this.uri) ?? fs.readFileSync(this.uri);
    await setImmediate();
    fs.writeFileSync(target.uri, content, { flag: 'wx' });
  }

  async bytes() {
    return new Uint8Array(fs.readFileSync(this.uri));
  }

  textSync() {
    return fs.readFileSync(this.uri, 'utf8');
  }

  async write(content: string | Uint8Array) {
    fs.writeFileSync(this.uri, content);
  }

  open(mode: string) {
    const descriptor = fs.openSync(this.uri, mode);
    return {
      close: () => fs.closeSync(descriptor),
      async writeBytes(bytes: Uint8Array) {
        // On a full disk, what still fits is written all the same.
        const fitting = bytes.subarray(0, storage.freeBytes);
        // With 10 bytes free, a chunk of 15 writes 10, leaves 0 and then throws; from there on
        // `create` throws too.
        storage.freeBytes -= fs.writeSync(descriptor, fitting);
        if (fitting.length < bytes.length) throw new Error('No space left on device');
      },
      async readBytes(length: number) {
        const bytes = new Uint8Array(length);
        // Each read goes on where the last one ended. At the end of the file the array is empty.
        return bytes.subarray(0, fs.readSync(descriptor, bytes));
      },
    };
  }
}

export const Paths = {
  get document() {
    return new Directory(storage.root, 'documents');
  },
  get cache() {
    return new Directory(storage.root, 'cache');
  },
};
