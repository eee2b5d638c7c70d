/*
 * Answers a mood with up to three things to watch. It loads the items, lets the AI choose among
 * the best candidates, and merges that choice with local picks. Failure at any step only narrows
 * the result: without an AI answer the picks are local, and without items the list is empty. Null
 * is returned only for an unknown mood.
 */
import { type Clock, type Logger, orNull } from '@/core/base';
import type { CloudAi } from '@/core/cloud/ai/client/cloud-ai';
import { buildMoodContext } from './mood-context';
import { loadMoodItems, type MoodItem, type MoodSources } from './mood-items';
import { mergeAiPicks } from './mood-picks';
import { type Mood, moodById } from './moods';
import { selectCandidates } from './select-candidates';

export type MoodPick = Pick<MoodItem, 'key' | 'kind' | 'title' | 'poster' | 'channel'> & { why: string };

/** The source is "ai" when at least one pick is the AI's. */
export type MoodSuggestion = { mood: Mood; source: 'ai' | 'local'; picks: MoodPick[] };

type MoodServiceDeps = {
  load(mood: Mood): Promise<MoodItem[]>;
  ai: Pick<CloudAi, 'mood'>;
  now: Clock;
  logger?: Logger;
};

export function createMoodService(deps: MoodSources & Omit<MoodServiceDeps, 'load'>): MoodService {
  return new MoodService({ ...deps, load: (mood) => loadMoodItems(deps, mood) });
}

/** Three things to watch now for a mood. They stay the same for a day. */
export class MoodService {
  constructor(private readonly deps: MoodServiceDeps) {}

  async suggest(moodId: string): Promise<MoodSuggestion | null> {
    const { load, now, logger } = this.deps;
    const mood = moodById(moodId);
    if (!mood) return null;
    // Read once, so the day in the seed and the part of the day sent to the AI come from the same
    // moment.
    const time = now();
    const items = (await orNull(() => load(mood), logger, 'mood_not_loaded')) ?? [];
    const date = new Date(time);
    // The local date and the mood, such as "2026-1-1|comedy". It feeds the jitter, so the order
    // changes with the day but not between two calls on the same day with the same items.
    const seed = `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}|${mood.id}`;

    const answer = await this.askModel(mood, time, items, seed);
    // Gets all loaded items, not just the candidates sent, because local picks make their own
    // selection.
    const merged = mergeAiPicks(mood, items, answer?.picks ?? null, answer?.keyOf ?? new Map(), { seed });
    return {
      mood,
      source: merged.some(({ source }) => source === 'ai') ? 'ai' : 'local',
      picks: merged.map(({ entry: { key, kind, title, poster, channel }, why }) => ({
        key,
        kind,
        title,
        why,
        poster,
        channel,
      })),
    };
  }

  private async askModel(mood: Mood, time: number, items: readonly MoodItem[], seed: string) {
    const { ai, logger } = this.deps;
    const context = buildMoodContext(mood, time, selectCandidates(mood, items, { seed }));
    const answer = context && (await orNull(() => ai.mood(context.request), logger, 'mood_not_answered'));
    // Null when there were too few candidates to ask or the call gave nothing. The key map travels
    // with the picks, since the numbers mean something only for this request.
    return answer && { picks: answer.picks, keyOf: context.keyOf };
  }
}
