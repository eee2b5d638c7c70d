import type { AssistantAnswer } from '@/core/cloud';

export const ASSISTANT_TITLE = 'Que regarder ?';

export const ASSISTANT_EXAMPLES = [
  'Un thriller court avec de l’humour noir',
  'Un film pour toute la famille ce soir',
  'Une série policière des années 90',
  'Quelque chose de léger après une longue journée',
] as const;

/** What the sheet adds to an answer that lacks its sentence or its titles. */
export function answerNote({ answer, items }: AssistantAnswer): string | null {
  if (items.length === 0) return 'Rien ne correspond dans vos langues. Essayez avec d’autres mots.';
  return answer ? null : 'L’assistant ne répond pas pour le moment : voici ce que la recherche a trouvé.';
}
