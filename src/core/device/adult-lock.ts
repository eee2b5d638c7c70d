import { type Clock, Emitter, MINUTE_MS, systemClock, TaskQueue } from '@/core/base';
import { hashesEqual, hexToBytes, isPin, pbkdf2Sha256Hex, randomSaltHex } from './pin-hash';
import {
  PARENTAL_PIN_SECRET_KEY,
  PIN_ITERATIONS,
  type PinRecord,
  parsePinRecord,
  pinHashOf,
  timeoutOf,
} from './pin-record';
import type { SecretStore } from './secret-store';

const LEGACY_PIN_SECRET_KEY = 'ivro.adult.pin';
const LOCKED = 0;

export type PinResult = 'ok' | 'format' | 'missing' | 'wrong';
/** `locked` when the user asked for it, `expired` when the unlock ended otherwise. */
export type AdultLockChange = 'unlocked' | 'locked' | 'expired';
export type AdultLockStatus = { enabled: boolean; timeoutMin: number; unlocked: boolean };

/** The parental PIN, and the time until which adult content shows. Every start of the app begins locked. */
export class AdultLock {
  private readonly secrets: SecretStore;
  private readonly now: Clock;
  // Operations are queued: saving a delay while a PIN is being hashed must not overwrite that PIN.
  private readonly turns = new TaskQueue();
  private readonly changes = new Emitter<AdultLockChange>();
  private unlockedUntil = LOCKED;
  /** Undefined until the secret store has been read. */
  private record: PinRecord | null | undefined;

  constructor({ secrets, now = systemClock }: { secrets: SecretStore; now?: Clock }) {
    this.secrets = secrets;
    this.now = now;
  }

  isUnlocked(): boolean {
    return this.now() < this.unlockedUntil;
  }

  /** Listeners are only notified of an expired unlock once `consumeExpired` has detected it. */
  subscribe(listener: (change: AdultLockChange) => void): () => void {
    return this.changes.subscribe(listener);
  }

  lock(): void {
    this.close('locked');
  }

  /** Call this after writing the stored record without going through this object. */
  reload(): void {
    this.close('expired');
    void this.turns.enqueue(async () => {
      this.record = undefined;
    });
  }

  /** True once after an unlock has run out. */
  consumeExpired(): boolean {
    if (this.unlockedUntil === LOCKED || this.isUnlocked()) return false;
    this.close('expired');
    return true;
  }

  /** Throws when the secret store can't be read: that is not the same as having no PIN. */
  status(): Promise<AdultLockStatus> {
    return this.turns.enqueue(async () => {
      const record = await this.load();
      return {
        enabled: pinHashOf(record) !== null,
        timeoutMin: timeoutOf(record),
        unlocked: this.isUnlocked(),
      };
    });
  }

  /** Doesn't ask for the previous PIN: offer it only while `status` says that none is set. */
  setPin(pin: string): Promise<PinResult> {
    return this.turns.enqueue(() => this.write(pin));
  }

  changePin(oldPin: string, newPin: string): Promise<PinResult> {
    return this.whenVerified(oldPin, () => this.write(newPin));
  }

  clear(pin: string): Promise<PinResult> {
    return this.whenVerified(pin, async () => {
      this.lock();
      await this.secrets.delete(PARENTAL_PIN_SECRET_KEY);
      this.record = null;
      return 'ok';
    });
  }

  setTimeoutMin(timeoutMin: number): Promise<void> {
    return this.turns.enqueue(async () => {
      await this.save({ v: 1, timeoutMin, ...pinHashOf(await this.load()) });
      if (this.isUnlocked()) this.openFor(timeoutMin);
    });
  }

  unlock(pin: string): Promise<PinResult> {
    return this.whenVerified(pin, async () => {
      this.openFor(timeoutOf(await this.load()));
      return 'ok';
    });
  }

  openFor(minutes: number): void {
    this.unlockedUntil = minutes === 0 ? Number.MAX_SAFE_INTEGER : this.now() + minutes * MINUTE_MS;
    this.changes.emit('unlocked');
  }

  check(pin: string): Promise<PinResult> {
    return this.verify(pin);
  }

  verify(pin: string): Promise<PinResult> {
    return this.whenVerified(pin, async () => 'ok');
  }

  private close(change: AdultLockChange): void {
    this.unlockedUntil = LOCKED;
    this.changes.emit(change);
  }

  private whenVerified(pin: string, then: () => Promise<PinResult>): Promise<PinResult> {
    return this.turns.enqueue(async () => {
      if (!isPin(pin)) return 'format';
      const stored = pinHashOf(await this.load());
      if (!stored) return 'missing';
      const hash = await pbkdf2Sha256Hex(pin, hexToBytes(stored.salt), stored.iter);
      return hashesEqual(hash, stored.hash) ? then() : 'wrong';
    });
  }

  private async write(pin: string): Promise<PinResult> {
    if (!isPin(pin)) return 'format';
    const timeoutMin = timeoutOf(await this.load());
    const salt = randomSaltHex();
    const hash = await pbkdf2Sha256Hex(pin, hexToBytes(salt), PIN_ITERATIONS);
    await this.save({ v: 1, salt, hash, iter: PIN_ITERATIONS, timeoutMin });
    return 'ok';
  }

  private async save(record: PinRecord): Promise<void> {
    await this.secrets.set(PARENTAL_PIN_SECRET_KEY, JSON.stringify(record));
    this.record = record;
  }

  private async load(): Promise<PinRecord | null> {
    if (this.record === undefined) {
      this.record = parsePinRecord(
        (await this.secrets.get(PARENTAL_PIN_SECRET_KEY)) || (await this.moveLegacyRecord()),
      );
    }
    return this.record;
  }

  private async moveLegacyRecord(): Promise<string | null> {
    const text = await this.secrets.get(LEGACY_PIN_SECRET_KEY);
    if (!text) return null;
    await this.secrets.set(PARENTAL_PIN_SECRET_KEY, text);
    await this.secrets.delete(LEGACY_PIN_SECRET_KEY);
    return text;
  }
}
