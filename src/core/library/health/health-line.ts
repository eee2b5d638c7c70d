/**
 * Pairs a text with how serious it is, and finds the worst of several: null lines are ignored, and
 * none at all gives 'ok'.
 */
export type HealthSeverity = 'ok' | 'warn' | 'bad';

export type HealthLine = { text: string; severity: HealthSeverity };

export function worstSeverity(lines: readonly (HealthLine | null)[]): HealthSeverity {
  const severities = lines.map((line) => line?.severity);
  if (severities.includes('bad')) return 'bad';
  return severities.includes('warn') ? 'warn' : 'ok';
}
