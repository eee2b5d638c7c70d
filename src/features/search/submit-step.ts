export type SubmitStep = 'none' | 'wait' | 'act';

type Submission = {
  typed: string;
  /** The query that both searches have returned results for, if it is the same for both. */
  answeredFor: string | null;
  busy: boolean;
  hasResult: boolean;
};

/** Enter opens the first result, but never one that belongs to an earlier text. */
export function submitStep({ typed, answeredFor, busy, hasResult }: Submission): SubmitStep {
  const text = typed.trim();
  if (text === '') return 'none';
  if (busy || answeredFor !== text) return 'wait';
  return hasResult ? 'act' : 'none';
}
