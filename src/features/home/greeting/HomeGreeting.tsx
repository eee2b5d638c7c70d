import type { HomeFeed } from '@/core/home';
import { SurpriseButton } from '@/features/channels';
import { HeadActions } from '@/features/inbox';
import { greeting, homeSummary, useSeasonMoment } from '@/features/seasons';
import { duration, PageHead, useScreenLayout } from '@/ui';
import { countsOf } from './counts-of';
import { FadeIn } from './FadeIn';
import { SeasonChip } from './SeasonChip';

const RISE = 10;
// On a narrower phone, a wish's last word and its emoji don't fit beside the buttons. The chip shows that emoji.
const WISH_EMOJI_FROM_WIDTH = 400;

export function HomeGreeting({ view, now }: { view: HomeFeed | null; now: number }) {
  const { width } = useScreenLayout();
  const theme = useSeasonMoment()?.theme ?? null;
  const { text, emoji } = greeting(now, theme);
  const hasRoomForEmoji = theme?.phase !== 'now' || width >= WISH_EMOJI_FROM_WIDTH;
  const summary = view?.hasLibrary ? homeSummary(countsOf(view), now) : null;

  return (
    <FadeIn durationMs={duration.reveal} rise={RISE}>
      <PageHead
        title={text}
        fullTitle
        titleEmoji={hasRoomForEmoji ? emoji : null}
        sub={summary ?? undefined}
        actions={
          <>
            {view?.hasLibrary && <SurpriseButton />}
            <HeadActions search={false} />
          </>
        }
      />
      <SeasonChip />
    </FadeIn>
  );
}
