/*
 * Carries out pause, resume, retry, keep and remove on the rows. Each action goes through `act`,
 * which takes its turn in the queue that adding titles also uses, works on freshly loaded rows,
 * then publishes and starts the transfer queue again. An action that touches the active transfer
 * waits for its abort before changing rows or files.
 */
import type { DownloadPatch, DownloadRow } from '@/core/store';
import { freshlyQueued, isHeld } from './download-row';
import type { DownloadState } from './download-state';
import type { TransferQueue } from './transfer-queue';

/** The user's actions on the listed downloads. */
export class RowActions {
  constructor(
    private readonly state: DownloadState,
    private readonly queue: TransferQueue,
  ) {}

  pause(itemId: string): Promise<void> {
    const { state, queue } = this;
    return this.act(async () => {
      if (state.activeId === itemId) await queue.abortActive('pause');
      // Read after the abort, since the ending transfer may change the row: one that completes
      // despite the pause is judged complete.
      const status = state.rowOf(itemId)?.status;
      if (status === 'queued' || status === 'downloading') await state.update(itemId, { status: 'paused' });
    });
  }

  resume(itemId: string): Promise<void> {
    const { state, queue } = this;
    return this.act(async () => {
      if (state.rowOf(itemId)?.status !== 'paused') return;
      // Without this, a wait left from an earlier failure would still keep `pickNext` from
      // starting the row.
      queue.retries.forget(itemId);
      await state.update(itemId, { status: 'queued', attempts: 0 });
    });
  }

  /** `version` replaces the one that the row was downloading. */
  retry(itemId: string, version: DownloadPatch | null): Promise<void> {
    const { state, queue } = this;
    return this.act(async () => {
      const row = state.rowOf(itemId);
      if (!row || isHeld(row)) return;
      // Deleted while the row still describes the old attempt, before `version` replaces its
      // fields.
      await state.deleteFilesOf(row);
      queue.retries.forget(itemId);
      // The fresh queue fields come last and win over the same fields in `version`; a null
      // `version` adds nothing.
      await state.update(itemId, { ...version, ...freshlyQueued(state.context.now()) });
    });
  }

  keep(itemId: string, kept: boolean): Promise<void> {
    return this.act(async () => {
      await this.state.update(itemId, { kept });
      // `expiryOf` gives a kept row no expiry, so changing `kept` can change which warnings are
      // due.
      await this.state.reconcileWarnings();
    });
  }

  /** Returns how many rows were removed. */
  removeWhere(isToGo: (row: DownloadRow) => boolean): Promise<number> {
    const { state, queue } = this;
    return this.act(async () => {
      const rows = state.rows.filter(isToGo);
      // The reason `remove` makes `afterTransfer` give a null status, so the ending transfer
      // doesn't park a row that is about to go.
      if (rows.some(({ itemId }) => itemId === state.activeId)) await queue.abortActive('remove');
      // The rows go first: a file without a row is deleted at the next start, while a row without its file
      // would then be listed as lost.
      await state.context.store.downloads.remove(rows.map(({ itemId }) => itemId));
      for (const row of rows) {
        await state.deleteFilesOf(row);
        queue.retries.forget(row.itemId);
      }
      // The rows were removed in the store directly, so the state still lists them until this
      // reload.
      await state.reload();
      await state.reconcileWarnings();
      return rows.length;
    });
  }

  /**
   * When the action rejects, the caller gets the error, and neither `publish` nor `pump` runs.
   */
  private act<Result>(action: () => Promise<Result>): Promise<Result> {
    const { state, queue } = this;
    return state.turns.enqueue(async () => {
      await state.reload();
      const result = await action();
      state.publish();
      queue.pump();
      return result;
    });
  }
}
