import type { ImportResult } from '@/core/import';
import type { SourceFormOutcome } from '@/features/sources';

export type Flow =
  | { step: 'welcome' | 'languages' | 'source' | 'importing' | 'empty' }
  | { step: 'ready'; result: ImportResult };

export type Step = Flow['step'];

export type FlowEvent =
  | { type: 'begin' | 'back' | 'languages-saved' | 'import-started' | 'import-failed' }
  | { type: 'import-done'; outcome: SourceFormOutcome };

export const FIRST_STEP: Flow = { step: 'welcome' };

const STEP_BEFORE: Partial<Record<Step, Flow>> = {
  languages: { step: 'welcome' },
  source: { step: 'languages' },
  empty: { step: 'source' },
};

export function advance(flow: Flow, event: FlowEvent): Flow {
  switch (event.type) {
    case 'begin':
      return { step: 'languages' };
    case 'back':
      return STEP_BEFORE[flow.step] ?? flow;
    case 'languages-saved':
      // The user may have gone elsewhere while the languages were being saved.
      return flow.step === 'languages' ? { step: 'source' } : flow;
    case 'import-started':
      return { step: 'importing' };
    case 'import-failed':
      return { step: 'source' };
    case 'import-done':
      return event.outcome.empty ? { step: 'empty' } : { step: 'ready', result: event.outcome.result };
  }
}

/**
 * Back is also captured during the import, where it does nothing: otherwise Android would close the app
 * mid-import.
 */
export function takesBackPress({ step }: Flow): boolean {
  return step in STEP_BEFORE || step === 'importing';
}
