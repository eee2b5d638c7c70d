/*
 * Runs the channel search for a match and keeps "still searching" apart from "nothing found": the
 * first is undefined, the second an empty result.
 */
import { type LiveMatch, orNull, systemClock } from '@/core/base';
import { useKeyed } from '@/features/matches/useKeyed';
import { useApp, useLogger, useScreenData } from '@/state';
import { useStable } from '@/ui';
import { type EveningChannels, findEveningChannels, NO_EVENING_CHANNELS } from './find-evening-channels';

/** Undefined until the first result. Looked up again when the match changes phase, not at each poll. */
export function useEveningChannels(latest: LiveMatch): EveningChannels | undefined {
  const { preferredLanguages, hideOtherLanguages } = useApp().prefs;
  const logger = useLogger();
  const match = useKeyed(latest, latest.status);

  const { data } = useScreenData(
    async (services) => {
      // A finished match needs no channels, so no service is asked.
      if (match.status === 'finished') return NO_EVENING_CHANNELS;
      const wanted = { match, preferredLanguages, showOthers: !hideOtherLanguages, now: systemClock() };
      // A failed search also ends as an empty result. Left undefined, it would keep the card on
      // its placeholders.
      const found = await orNull(() => findEveningChannels(services, wanted), logger, 'channels_failed');
      return found ?? NO_EVENING_CHANNELS;
    },
    [match, preferredLanguages, hideOtherLanguages, logger],
  );
  return useStable(data);
}
