import { concatBytes } from '@noble/hashes/utils.js';
import { forEachChunk } from '@/core/sources';
import { BackupError, type SealedConfig } from '@/core/sync';
import { type HostPlatform, sharing } from '@/platform';

// Far above any backup. The picker offers every file, and a film picked by mistake would not fit in memory.
const MAX_BACKUP_BYTES = 64_000_000;

export type PickedBackupFile = {
  name: string;
  /** Can be called again, for another try at the passphrase. */
  read(): Promise<Uint8Array>;
  discard(): void;
};

export async function pickBackupFile(
  platform: Pick<HostPlatform, 'pickPlaylistFile'>,
): Promise<PickedBackupFile | null> {
  const file = await platform.pickPlaylistFile();
  if (!file) return null;
  let bytes: Promise<Uint8Array> | undefined;
  return {
    name: file.name,
    read() {
      bytes ??= readWhole(file.stream());
      return bytes;
    },
    discard: file.discard,
  };
}

/** Resolves once the share sheet has closed. */
export async function saveBackupFile({ fileName, bytes }: SealedConfig): Promise<void> {
  if (!(await sharing.canShareFiles())) throw new Error('This device cannot share files');
  await sharing.shareFile({
    name: fileName,
    type: 'application/octet-stream',
    content: bytes,
    title: 'Enregistrer la configuration',
  });
}

async function readWhole(stream: ReadableStream<Uint8Array>): Promise<Uint8Array> {
  const chunks: Uint8Array[] = [];
  let size = 0;
  await forEachChunk(stream, (chunk) => {
    size += chunk.length;
    if (size > MAX_BACKUP_BYTES) throw new BackupError('format');
    chunks.push(chunk);
  });
  return concatBytes(...chunks);
}
