/*
 * Holds the assistant's disclosure text and builds the French lines on daily usage. A usage
 * summary joins the requests and the tagline batches, each against its own limit, and a successful
 * connection test reuses it.
 */
import { counted } from '@/core/base';
import type { AiUsage, ConnectionTest } from '@/core/cloud';

export const AI_DISCLOSURE =
  'Pour comprendre votre demande, Ivro envoie à Cloudflare votre phrase de recherche et les titres du catalogue (titres, genres, résumés) — jamais vos identifiants, ni vos sources, ni le contenu adulte. Désactivé, rien n’est envoyé.';

export function usageSummary({ ask, tagline }: AiUsage): string {
  return `${usageLabel(ask)} · ${taglineUsageLabel(tagline)}`;
}

/**
 * A failed test shows its reason alone, word for word, with no usage.
 */
export function connectionLabel(test: ConnectionTest): string {
  return test.ok ? `Connexion réussie. ${usageSummary(test.usage)}.` : test.reason;
}

function usageLabel({ used, limit }: AiUsage['ask']): string {
  return `${counted(used, 'requête')} sur ${limit} aujourd’hui`;
}

function taglineUsageLabel({ used, limit }: AiUsage['tagline']): string {
  return `${counted(used, 'lot')} d’accroches sur ${limit} aujourd’hui`;
}
