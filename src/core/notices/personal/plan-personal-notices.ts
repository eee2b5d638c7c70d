import { DAY_MS, isYoungerThan } from '@/core/base';
import type { AlertTarget } from '@/core/device';
import { vodTarget } from '@/core/notices/notice-targets';
import type { NewEpisode } from './new-episodes';
import { envieTexts, episodeTexts, type NoticeTexts } from './personal-texts';
import type { TitleArrival } from './title-arrivals';

const PERSONAL_PER_DAY = 2;

export type PersonalNotice = NoticeTexts & {
  id: string;
  type: 'episode' | 'envie';
  target: AlertTarget;
  /** False once the day's phone notifications are spent: the notice then only reaches the inbox. */
  notify: boolean;
};

export type PersonalNews = { episodes: readonly NewEpisode[]; arrivals: readonly TitleArrival[] };

/** One notice for all the episodes, then one for all the arrivals. `sent` holds the times of past notifications. */
export function planPersonalNotices({
  episodes,
  arrivals,
  sent,
  now,
}: PersonalNews & { sent: readonly number[]; now: number }): { notices: PersonalNotice[]; sent: number[] } {
  const recent = sent.filter((time) => isYoungerThan(DAY_MS, time, now));
  const notices: PersonalNotice[] = [];
  const plan = (type: PersonalNotice['type'], texts: NoticeTexts, target: AlertTarget) => {
    const notify = recent.length < PERSONAL_PER_DAY;
    if (notify) recent.push(now);
    notices.push({ id: `ivro.personal.${type}.${now}`, type, ...texts, target, notify });
  };

  const [episode, ...otherEpisodes] = episodes;
  if (episode) plan('episode', episodeTexts(episode, otherEpisodes), vodTarget('series', episode.seriesId));
  const [arrival, ...otherArrivals] = arrivals;
  if (arrival)
    plan('envie', envieTexts(arrival, otherArrivals), vodTarget(arrival.title.kind, arrival.title.id));
  return { notices, sent: recent };
}
