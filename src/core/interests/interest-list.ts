/*
 * Keeps the rules for storing interests on top of the repository. Each change runs inside
 * inOneStep, where it reads the stored record, checks the adult lock and then writes, so that two
 * changes at once can't overwrite each other. Expected refusals come back as results with an error
 * code, whereas a failing repository still rejects. The lock is asked anew at each check, so
 * closing it takes effect on the next one.
 */
import { type Clock, collapseSpaces, fold } from '@/core/base';
import type { Interest, InterestsRepository } from '@/core/store';
import { createInterest, type InterestRequest } from './rules/create-interest';
import { toTerms } from './rules/terms';

export const MAX_INTERESTS = 60;
export const MAX_LABEL_CHARS = 60;

/** "empty-label" also stands for a label that is too long. */
export type InterestError = 'empty-label' | 'adult-locked' | 'too-many' | 'not-found';

export type InterestResult = { ok: true; interest: Interest } | { ok: false; error: InterestError };

export type InterestPatch = Partial<Omit<InterestRequest, 'kind'>>;

/** The stored interests. While the lock is closed, adult ones can be neither seen nor changed. */
export class InterestList {
  constructor(
    private readonly repository: InterestsRepository,
    private readonly adultUnlocked: () => boolean,
    private readonly now: Clock,
  ) {}

  async list(): Promise<Interest[]> {
    return this.withoutLocked(await this.repository.list());
  }

  /** Adding an interest again adds its new terms to the stored one. */
  async add(request: InterestRequest): Promise<InterestResult> {
    const label = cleanLabel(request.label);
    if (label === null) return refused('empty-label');
    const created = createInterest({ ...request, label }, this.now());
    // The id comes from the request, so two adds of "Grand Nord" meet here: the second finds the
    // record of the first and merges into it.
    return this.repository.inOneStep(async (interests) => {
      const stored = await interests.get(created.id);
      // Both are checked: the new record may be adult by its label alone, and a plain request may
      // hit an adult record with the same id.
      if (this.isLocked(created) || this.isLocked(stored)) return refused('adult-locked');
      if (stored) {
        const terms = [...new Set([...stored.terms, ...created.terms])];
        // Label and creation date stay those of the stored record. Notify changes only if the
        // request gives it, and false counts as given.
        return save(interests, { ...stored, terms, notify: request.notify ?? stored.notify });
      }
      // Only visible interests count. With the lock closed, 59 plain ones and some adult ones
      // still leave room for one more. Merging returns earlier, so it works on a full list too.
      const isFull = this.withoutLocked(await interests.list()).length >= MAX_INTERESTS;
      return isFull ? refused('too-many') : save(interests, created);
    });
  }

  /** The id stays, even when the label changes. */
  update(id: string, patch: InterestPatch): Promise<InterestResult> {
    return this.repository.inOneStep(async (interests) => {
      const stored = await interests.get(id);
      if (!stored) return refused('not-found');
      // The first check guards an adult record, even against a patch that would make it plain. The
      // second keeps a plain one from becoming adult while locked.
      if (this.isLocked(stored) || this.isLocked(patch)) return refused('adult-locked');
      const label = patch.label === undefined ? stored.label : cleanLabel(patch.label);
      if (label === null) return refused('empty-label');
      const { notify = stored.notify, adult = stored.adult } = patch;
      // Without terms in the patch, a renamed interest keeps looking for its old ones.
      const terms = patch.terms ? toTerms(patch.terms) : stored.terms;
      return save(interests, { ...stored, label, notify, adult, terms });
    });
  }

  remove(id: string): Promise<InterestResult> {
    return this.repository.inOneStep(async (interests) => {
      const stored = await interests.get(id);
      if (!stored) return refused('not-found');
      if (this.isLocked(stored)) return refused('adult-locked');
      await interests.remove(id);
      return { ok: true, interest: stored };
    });
  }

  /**
   * Writes the record as given, with its id and creation date, and replaces one stored under that
   * id. Neither the label nor the number of interests is checked again.
   */
  restore(interest: Interest): Promise<InterestResult> {
    return this.repository.inOneStep(async (interests) => {
      const isLocked = this.isLocked(interest) || this.isLocked(await interests.get(interest.id));
      return isLocked ? refused('adult-locked') : save(interests, interest);
    });
  }

  /**
   * A record that doesn't exist counts as not locked, so callers can pass the result of a lookup
   * directly.
   */
  private isLocked(interest: { adult?: boolean } | null): boolean {
    return interest?.adult === true && !this.adultUnlocked();
  }

  private withoutLocked(interests: readonly Interest[]): Interest[] {
    return interests.filter((interest) => !this.isLocked(interest));
  }
}

/** A label of signs or emoji alone has no word to look for, and all such labels would share one id. */
function cleanLabel(typed: string): string | null {
  // Spaces are collapsed before measuring, so padding doesn't count towards the 60 characters. The
  // folded form only serves as a test; the label keeps its capitals and accents.
  const label = collapseSpaces(typed);
  return fold(label) && label.length <= MAX_LABEL_CHARS ? label : null;
}

async function save(interests: InterestsRepository, interest: Interest): Promise<InterestResult> {
  await interests.upsert(interest);
  return { ok: true, interest };
}

function refused(error: InterestError): InterestResult {
  return { ok: false, error };
}
