import type { CloudAi } from '@/core/cloud/ai/client/cloud-ai';
import { isAdultWork, looksAdult, MAX_CANDIDATES } from '@/core/cloud/ai/safe-input';
import type { Poster } from '@/core/vod';
import type { SemanticSearch } from './semantic-search';

const MIN_CARDS = 3;
const MAX_CARDS = 5;

export type AssistantAnswer =
  { mode: 'ai'; answer: string; items: Poster[] } | { mode: 'search'; answer: null; items: Poster[] };

type WatchAssistantDeps = { search: Pick<SemanticSearch, 'semantic'>; ai: Pick<CloudAi, 'ask'> };

/** Answers a wish with the user's own works: the search finds some, and the AI chooses among them. */
export class WatchAssistant {
  constructor(private readonly deps: WatchAssistantDeps) {}

  async suggest(text: string): Promise<AssistantAnswer | null> {
    const { search, ai } = this.deps;
    const wish = text.trim();
    if (!wish) return null;
    const { movies, series } = await search.semantic(wish, { limit: MAX_CANDIDATES, curated: true });
    const candidates = inTurns(movies, series)
      .slice(0, MAX_CANDIDATES)
      .map(({ item }) => item);

    const works = candidates.map((poster) => ({ ...poster, id: keyOf(poster), adult: isAdultWork(poster) }));
    const reply = works.length === 0 || looksAdult(wish) ? null : await ai.ask(wish, works);
    if (!reply) return { mode: 'search', answer: null, items: candidates.slice(0, MAX_CARDS) };

    const chosen = reply.ids
      .flatMap((id) => candidates.find((poster) => keyOf(poster) === id) ?? [])
      .slice(0, MAX_CARDS);
    const others = candidates.filter((poster) => !chosen.includes(poster));
    const items = [...chosen, ...others].slice(0, Math.max(chosen.length, MIN_CARDS));
    return { mode: 'ai', answer: reply.answer, items };
  }
}

function keyOf({ kind, id }: Poster): string {
  return `${kind}:${id}`;
}

function inTurns<Item>(first: readonly Item[], second: readonly Item[]): Item[] {
  const turns = Array.from({ length: Math.max(first.length, second.length) }, (_, at) => [
    first[at],
    second[at],
  ]);
  return turns.flat().filter((item) => item !== undefined);
}
