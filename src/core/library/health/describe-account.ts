/*
 * Turns what a provider reports about an account into up to three French lines: subscription,
 * connections and status. Each line is null when there is nothing to say, and the worst of them
 * sets the overall severity. The expiry test, the day count and its wording are exported as well,
 * so that other health texts can use the same thresholds and phrases.
 */
import { counted, dayAndMonth, dayOf } from '@/core/base';
import { usesAllConnections } from '@/core/sources';
import type { SourceAccount } from '@/core/store';
import { type HealthLine, type HealthSeverity, worstSeverity } from './health-line';

export const EXPIRY_WARNING_DAYS = 7;

export type AccountDescription = {
  subscription: HealthLine | null;
  connections: HealthLine | null;
  status: HealthLine | null;
  /** The worst of the three. */
  severity: HealthSeverity;
};

/**
 * A source without an account gives null as a whole, not a description with three empty lines.
 */
export function describeAccount(account: SourceAccount | null, now: number): AccountDescription | null {
  if (!account) return null;
  const subscription = subscriptionLine(account, now);
  const connections = connectionsLine(account);
  const status = statusLine(account);
  return { subscription, connections, status, severity: worstSeverity([subscription, connections, status]) };
}

export function hasExpired({ status, expiresAt }: SourceAccount, now: number): boolean {
  // Either sign is enough: a status of expired wins over a later date, and an expiry at this very
  // moment counts as passed.
  return status === 'expired' || (expiresAt !== null && expiresAt <= now);
}

/** In calendar days: an expiry just after midnight is tomorrow's. */
export function daysUntil(time: number, now: number): number {
  return dayOf(time) - dayOf(now);
}

/** "aujourd’hui", "demain", "dans 3 jours" */
export function inDays(days: number): string {
  // Zero and negative counts both read as today.
  if (days <= 0) return 'aujourd’hui';
  return days === 1 ? 'demain' : `dans ${counted(days, 'jour')}`;
}

function subscriptionLine(account: SourceAccount, now: number): HealthLine | null {
  // Must come before the day count: past this test the expiry lies ahead, so the days cannot be
  // negative.
  if (hasExpired(account, now)) return { text: 'Expiré', severity: 'bad' };
  if (account.expiresAt === null) return null;
  const days = daysUntil(account.expiresAt, now);
  // The threshold is exclusive: 6 days left is a warning, 7 is still fine.
  return days < EXPIRY_WARNING_DAYS
    ? { text: `Expire ${inDays(days)}`, severity: 'warn' }
    : { text: `Abonnement jusqu’au ${dateText(account.expiresAt, now)} (${inDays(days)})`, severity: 'ok' };
}

function connectionsLine(account: SourceAccount): HealthLine | null {
  const { maxConnections: max, activeConnections: active } = account;
  // Without a usable maximum there is nothing to compare with, so the line is dropped.
  if (max === null || max < 1) return null;
  // The number in use is unknown here, so the maximum is given alone and cannot be a warning.
  if (active === null) {
    return { text: counted(max, 'connexion autorisée', 'connexions autorisées'), severity: 'ok' };
  }
  return {
    text: `${counted(active, 'connexion utilisée', 'connexions utilisées')} sur ${max}`,
    severity: usesAllConnections(account) ? 'warn' : 'ok',
  };
}

/** The subscription line already mentions an expired account. */
function statusLine({ status, isTrial }: SourceAccount): HealthLine | null {
  if (status === 'disabled') return { text: 'Compte désactivé par le fournisseur', severity: 'bad' };
  return status === 'active' ? { text: isTrial ? 'Compte d’essai' : 'Compte actif', severity: 'ok' } : null;
}

function dateText(time: number, now: number): string {
  const year = new Date(time).getFullYear();
  // The year is added when it differs from the current one, as for an expiry next January.
  return year === new Date(now).getFullYear() ? dayAndMonth(time) : `${dayAndMonth(time)} ${year}`;
}
