/*
 * Builds the French sentences of the match-evening card from plain values, without reading any
 * state. The callers decide what may be told: a null score or broadcaster selects the wording that
 * leaves it out.
 */
import { type BySide, counted } from '@/core/base';
import type { EveningChannel } from '@/core/sports';

/** `others` counts the other matches of followed teams. */
export function followLine(labels: readonly string[], others = 0): string {
  const teams =
    labels.length > 1 ? `Vos équipes : ${labels.join(' et ')}` : `Votre équipe : ${labels[0] ?? ''}`;
  // Two other matches add " · +2 autres", and none adds nothing.
  return others > 0 ? `${teams} · +${counted(others, 'autre')}` : teams;
}

type Spoken = BySide<string> & { status: string; score: BySide<number> | null };

export function eveningA11yLabel({ home, away, status, score }: Spoken): string {
  // Without a score the sides are joined by "contre", so the sentence does not reveal that one is
  // being withheld.
  const teams = score ? `${home} ${score.home}, ${away} ${score.away}` : `${home} contre ${away}`;
  return `Soirée match : ${teams}. ${status}`;
}

export function noChannelNote(usual: string | null): string {
  return usual
    ? `Aucune chaîne de votre guide ne l’annonce dans votre langue. Il passe en général sur ${usual}.`
    : 'Aucune chaîne de votre guide ne l’annonce pour l’instant.';
}

export function channelReason({ via, airing }: Pick<EveningChannel, 'via' | 'airing'>): string {
  const reason = via === 'guide' ? 'Annoncé au guide TV' : 'Au programme de la chaîne';
  // Being on air only adds a prefix, and the source is still named.
  return airing ? `En ce moment · ${reason}` : reason;
}
