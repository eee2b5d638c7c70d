import { readdirSync } from 'node:fs';
import { type BenchRow, runApart } from './harness';

const FOLDER = 'test/bench';
const HEADINGS = ['measured', 'figure', 'baseline', 'ratio', 'goal'];

const wanted = process.argv.slice(2);
const benches = readdirSync(FOLDER)
  .filter((file) => file.endsWith('.bench.ts'))
  .filter((file) => wanted.length === 0 || wanted.some((name) => file.startsWith(name)));

const rows: BenchRow[] = [];
for (const file of benches) {
  console.error(`Running ${file}…`);
  await runApart(`${FOLDER}/${file}`, {}, (row) => rows.push(row)).catch((error) => {
    console.error(error.message);
    process.exitCode = 1;
  });
}
printTable([HEADINGS, ...rows.map(cellsOf)]);

function cellsOf({ what, figure, unit, baseline, atMost, atLeast }: BenchRow): string[] {
  const judged = baseline ? figure / baseline.figure : figure;
  const bound = atMost === undefined ? atLeast !== undefined && `≥ ${round(atLeast)}` : `≤ ${round(atMost)}`;
  const isMet = judged <= (atMost ?? judged) && judged >= (atLeast ?? judged);
  return [
    what,
    `${round(figure)} ${unit}`,
    baseline ? `${round(baseline.figure)} ${unit} (${baseline.what})` : '',
    baseline ? judged.toFixed(2) : '',
    bound ? `${bound} ${isMet ? 'met' : 'MISSED'}` : '',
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
