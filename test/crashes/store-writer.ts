import { openSync, writeSync } from 'node:fs';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { bundledInput } from '@test/support/run-bundled';
import { insertMany, openStore } from '@/core/store';

// Migrates, then commits batches until it is killed, noting each one that the store has confirmed.
const { path, receipts, run, batchSize } = bundledInput<{
  path: string;
  receipts: string;
  run: number;
  batchSize: number;
}>();
const receiptFile = openSync(receipts, 'a');
await new Promise((resolve) => process.send?.('starting', resolve));

const { database } = await openStore(openNodeSqlite(path));
process.send?.('open');
// A test that took too long never kills it, and it would fill the disk.
const parent = process.ppid;
for (let count = 0; process.ppid === parent; count++) {
  const batch = `${run}.${count}`;
  const rows = Array.from({ length: batchSize }, (_, index) => [batch, `${index}`, 0]);
  await database.transaction((driver) =>
    insertMany(driver, 'INSERT INTO favorites (item_type, item_id, created_at)', 3, rows),
  );
  writeSync(receiptFile, `${batch}\n`);
}
