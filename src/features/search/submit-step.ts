export type SubmitStep = 'none' | 'wait' | 'act';

type Submission = {
  typed: string;
  /** The text that both searches have answered, if it is the same. */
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
