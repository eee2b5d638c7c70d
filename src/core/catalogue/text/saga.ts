import { compareFrench } from '@/core/base';
import { isUsableSagaKey, type SagaTitle, sagaParts } from './saga-title';

export type SagaWork = { id: string; title: string; year: number | null };

type ReadWork<T> = SagaTitle & { work: T };

/** The work and the candidates of its saga in release order, or nothing when it stands alone. */
export function sagaOf<T extends SagaWork>(work: T, candidates: readonly T[]): T[] {
  const byId = new Map(candidates.map((candidate) => [candidate.id, candidate]));
  byId.delete(work.id);
  const own = read(work);
  const others = [...byId.values()].map(read);
  const anchors = new Set([own, ...others].map(({ base }) => base));
  const linked = others.filter((other) => areLinked(own, other, anchors));
  return linked.length > 0 ? [own, ...linked].sort(byRelease).map((member) => member.work) : [];
}

function areLinked(own: SagaTitle, other: SagaTitle, anchors: ReadonlySet<string>): boolean {
  return own.heads.some((head) => {
    if (!isUsableSagaKey(head) || !other.heads.includes(head)) return false;
    // The same title with the same part is one work twice.
    if (head === own.base && head === other.base) return own.part !== other.part;
    // One shared word is a coincidence, unless a work bears just that word or both are numbered.
    return head.includes(' ') || anchors.has(head) || (own.part !== null && other.part !== null);
  });
}

function byRelease(a: ReadWork<SagaWork>, b: ReadWork<SagaWork>): number {
  const years = a.work.year !== null && b.work.year !== null ? a.work.year - b.work.year : 0;
  return years || (a.part ?? 1) - (b.part ?? 1) || compareFrench(a.work.title, b.work.title);
}

function read<T extends SagaWork>(work: T): ReadWork<T> {
  return { ...sagaParts(work.title), work };
}
