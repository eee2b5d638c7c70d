import { type FailureKind, failureCopy } from '@/core/base';

/** The title and the body of a failure, as one running text. */
export function failureSentence(kind: FailureKind): string {
  const { title, body } = failureCopy(kind);
  return `${title.replace(/\.$/, '')}. ${body}`;
}
