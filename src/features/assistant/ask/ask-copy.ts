import { NO_BREAK_SPACE } from '@/core/base';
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

/** The assistant writes ordinary spaces, where a line could break before a lone "»" or ":". */
export function withTiedPunctuation(sentence: string): string {
  return sentence.replace(/ (?=[»:;!?])/g, NO_BREAK_SPACE).replaceAll('« ', `«${NO_BREAK_SPACE}`);
}
