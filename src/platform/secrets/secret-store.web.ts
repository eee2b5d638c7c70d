import { TaskQueue } from '@/core/base';
import type { SecretStore } from '@/core/device';

const DATABASE = 'ivro-secrets';
const RECORDS = 'records';
/** No secret has this name: theirs begin with "ivro.". */
const SEALING_KEY = 'sealing-key';
const IV_BYTES = 12;

type Sealed = { iv: Uint8Array<ArrayBuffer>; cipherText: ArrayBuffer };

/** Secrets are encrypted with a key that the page can use but never read. */
export function createSecretStore(): SecretStore {
  // Encrypting takes a moment: without a queue, a `delete` could overtake the `set` before it.
  const queue = new TaskQueue();
  return {
    get: (key) => queue.enqueue(() => readSecret(key)),
    set: (key, value) => queue.enqueue(() => writeSecret(key, value)),
    delete: (key) => queue.enqueue(() => transact('readwrite', (records) => records.delete(key))),
  };
}

async function readSecret(name: string): Promise<string | null> {
  const sealed = await transact<Sealed | undefined>('readonly', (records) => records.get(name));
  if (!sealed) return null;
  const bytes = await crypto.subtle.decrypt(cipher(name, sealed.iv), await sealingKey(), sealed.cipherText);
  return new TextDecoder().decode(bytes);
}

async function writeSecret(name: string, value: string): Promise<void> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES));
  const bytes = new TextEncoder().encode(value);
  const sealed: Sealed = {
    iv,
    cipherText: await crypto.subtle.encrypt(cipher(name, iv), await sealingKey(), bytes),
  };
  await transact('readwrite', (records) => records.put(sealed, name));
}

function cipher(name: string, iv: Sealed['iv']): AesGcmParams {
  return { name: 'AES-GCM', iv, additionalData: new TextEncoder().encode(name) };
}

async function sealingKey(): Promise<CryptoKey> {
  const stored = await transact<CryptoKey | undefined>('readonly', (records) => records.get(SEALING_KEY));
  if (stored) return stored;
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // Unlike `put`, this never replaces a key that has encrypted something in the meantime.
  await transact('readwrite', (records) => records.add(key, SEALING_KEY));
  return key;
}

/** Resolves once the transaction is on disk. */
async function transact<T>(
  mode: IDBTransactionMode,
  ask: (records: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  const database = await openDatabase();
  return new Promise<T>((resolve, reject) => {
    const transaction = database.transaction(RECORDS, mode, { durability: 'strict' });
    const request = ask(transaction.objectStore(RECORDS));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  }).finally(() => database.close());
}

function openDatabase(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE);
    request.onupgradeneeded = () => request.result.createObjectStore(RECORDS);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
