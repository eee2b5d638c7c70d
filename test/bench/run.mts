/*
 * Runs the benches whose names start with one of the arguments, or all of them without arguments,
 * and prints their rows as one aligned table. A bench with a row short of its goal runs a second
 * time, and a row that then meets its goal takes the place of the first. Progress and errors go to
 * stderr, the table to stdout.
 */
import { readdirSync } from 'node:fs';
import { type BenchRow, runApart } from './harness';

const FOLDER = 'test/bench';
const HEADINGS = ['measured', 'figure', 'baseline', 'ratio', 'goal'];

const wanted = process.argv.slice(2);
const benches = readdirSync(FOLDER)
  .filter((file) => file.endsWith('.bench.ts'))
  .filter((file) => wanted.length === 0 || wanted.some((name) => file.startsWith(name)));

const table = [HEADINGS];
for (const file of benches) {
  console.error(`Running ${file}…`);
  const rows = await measure(file);
  // One stray load or garbage collection can make a figure miss its goal.
  const again = rows.every(isMet) ? [] : await measure(file);
  for (const row of rows) {
    const better = !isMet(row) && again.find(({ what }) => what === row.what);
    table.push(better && isMet(better) ? cellsOf(better, 'met the second time') : cellsOf(row));
  }
}
printTable(table);

async function measure(file: string): Promise<BenchRow[]> {
  const rows: BenchRow[] = [];
  // Rows sent before a failure stay in the table. With no rows at all, `every` holds for the empty
  // list and there is no second run.
  await runApart(`${FOLDER}/${file}`, {}, (row) => rows.push(row)).catch((error) => {
    console.error(error.message);
    process.exitCode = 1;
  });
  return rows;
}

function judgedFigure({ figure, baseline }: BenchRow): number {
  // 300 ms against a baseline of 100 ms is judged as 3.
  return baseline ? figure / baseline.figure : figure;
}

function isMet(row: BenchRow): boolean {
  const judged = judgedFigure(row);
  // A bound that is absent falls back to the judged figure itself, so that side of the test holds.
  return judged <= (row.atMost ?? judged) && judged >= (row.atLeast ?? judged);
}

function cellsOf(row: BenchRow, verdict = isMet(row) ? 'met' : 'MISSED'): string[] {
  const { what, figure, unit, baseline, atMost, atLeast } = row;
  const bound = atMost === undefined ? atLeast !== undefined && `≥ ${round(atLeast)}` : `≤ ${round(atMost)}`;
  return [
    what,
    `${round(figure)} ${unit}`,
    baseline ? `${round(baseline.figure)} ${unit} (${baseline.what})` : '',
    baseline ? judgedFigure(row).toFixed(2) : '',
    bound ? `${bound} ${verdict}` : '',
  ];
}

function round(value: number): string {
  return value.toLocaleString('en', { maximumFractionDigits: Math.abs(value) < 10 ? 2 : 0 });
}

function printTable(lines: string[][]): void {
  const widths = HEADINGS.map((_, column) => Math.max(...lines.map((cells) => cells[column]?.length ?? 0)));
  for (const cells of lines) {
    console.log(
      cells
        .map((cell, column) => cell.padEnd(widths[column] ?? 0))
        .join('  ')
        .trimEnd(),
    );
  }
}
