/*
 * Picks the one account problem that deserves a notice, across all enabled sources. Each account
 * yields at most one problem, tested from the gravest down, with an urgency on a scale of days
 * left. Sorting on that number then compares sources with each other, and the winner's words are
 * put after its quoted name.
 */
import { MINUTE_MS, quoted } from '@/core/base';
import { usesAllConnections } from '@/core/sources';
import type { Source, SourceAccount } from '@/core/store';
import { daysUntil, EXPIRY_WARNING_DAYS, hasExpired, inDays } from './describe-account';

/** The connections in use change by the minute: an older reading says nothing about now. */
const CONNECTIONS_FRESH_MS = 15 * MINUTE_MS;

/**
 * Below 0, the fewest days a running subscription can have left, so a broken account comes before
 * one that expires today.
 */
const ALREADY_BROKEN = -1;

export type HealthNotice = {
  sourceId: string;
  severity: 'warn' | 'bad';
  kind: 'subscription' | 'account' | 'connections';
  text: string;
};

/** The lowest `urgency` is shown first. */
type Problem = Pick<HealthNotice, 'severity' | 'kind'> & { words: string; urgency: number };

/** The most urgent account problem of the enabled sources; of equal ones, that of the earlier source. */
export function healthNotice(
  sources: readonly Pick<Source, 'id' | 'name' | 'enabled' | 'account'>[],
  now: number,
): HealthNotice | null {
  // The sort is stable, which is what lets the earlier source win a tie.
  const [worst] = sources
    .flatMap(({ id, name, enabled, account }) => {
      const problem = enabled && account && problemOf(account, now);
      return problem ? [{ ...problem, id, name }] : [];
    })
    .sort((a, b) => a.urgency - b.urgency);
  if (!worst) return null;
  const { id, name, severity, kind, words } = worst;
  const quotedName = quoted(name);
  return { sourceId: id, severity, kind, text: `${quotedName} : ${words}.` };
}

function problemOf(account: SourceAccount, now: number): Problem | null {
  // Tested before the status, so an account that is both expired and disabled is reported as
  // expired.
  if (hasExpired(account, now)) {
    return { severity: 'bad', kind: 'subscription', words: 'l’abonnement a expiré', urgency: ALREADY_BROKEN };
  }
  if (account.status === 'disabled') {
    const words = 'compte désactivé par le fournisseur';
    return { severity: 'bad', kind: 'account', words, urgency: ALREADY_BROKEN };
  }
  const days = account.expiresAt === null ? null : daysUntil(account.expiresAt, now);
  if (days !== null && days < EXPIRY_WARNING_DAYS) {
    const words = `l’abonnement expire ${inDays(days)}`;
    // The days left are the urgency: 2 days on one source comes before 5 on another.
    return { severity: 'warn', kind: 'subscription', words, urgency: days };
  }
  // A reading exactly 15 minutes old still counts.
  if (now - account.readAt <= CONNECTIONS_FRESH_MS && usesAllConnections(account)) {
    const words = 'toutes les connexions sont utilisées';
    // An expiry gets this far with at most 6, so 7 puts full connections behind all of them.
    return { severity: 'warn', kind: 'connections', words, urgency: EXPIRY_WARNING_DAYS };
  }
  return null;
}
