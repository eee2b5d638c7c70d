/*
 * Shows the yearly story as a modal layer over the app, and owns the current position. A swipe
 * reports the new index, which is enough since the page has already moved; taps and buttons go
 * through `moveTo`, which also has to tell the pager to slide. Until the story is there, a spinner
 * or a retry takes its place under the same close button. Sharing is kept in a hook of its own,
 * which hands out the ref of the card to capture.
 */
import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { clamp, orNull } from '@/core/base';
import { shareText, type YearStory } from '@/core/rewards';
import { goBack } from '@/features/page';
import type { DrawnView } from '@/platform';
import { useApp, useIsCovered, useLogger } from '@/state';
import { colors, duration, Layer, LoadFailure, useBackPress, useDismissal, useReducedMotion } from '@/ui';
import { BottomBar, TopBar } from './StoryBars';
import { StoryPage } from './StoryPage';
import { type Pager, StoryPager } from './StoryPager';
import { shareStoryCard } from './share-story-card';
import { storyCards } from './story-rules';
import { useYearStory } from './useYearStory';

const FADE_IN = {
  animationName: css.keyframes({ from: { opacity: 0 }, to: { opacity: 1 } }),
  animationDuration: duration.base,
};

const close = () => goBack('/library');

/** The year in review, card by card. Without a `year`, the one that the season calls for. */
export function WrappedStory({ year: asked }: { year: number | null }) {
  const { wrapped } = useApp().services;
  // Worked out once per mount, so the year can't change while the story is open. An explicit
  // `year` still wins.
  const [defaultYear] = useState(() => wrapped.year());
  const year = asked ?? defaultYear;
  const { story, tagline, hasFailed, reload } = useYearStory(year);
  const { sharedCard, note, share } = useStorySharing();
  const isCovered = useIsCovered();
  const isReduced = useReducedMotion();
  const [wantedIndex, setWantedIndex] = useState(0);
  const pager = useRef<Pager>(null);

  const cards = story ? storyCards(story) : [];
  const lastIndex = cards.length - 1;
  // Without a story there are no cards, and `lastIndex` and `index` are both -1. `wantedIndex`
  // stays at 0 meanwhile, so the first card is active as soon as the story arrives. The minimum
  // also keeps the index valid if a reloaded story has fewer cards.
  const index = Math.min(wantedIndex, lastIndex);

  // The bars and pages pass the current position plus or minus one, so the ends are handled here:
  // on the last of 7 cards, a tap forward asks for 7 and stays at 6.
  function moveTo(position: number): void {
    const next = clamp(position, 0, lastIndex);
    setWantedIndex(next);
    pager.current?.slideTo(next);
  }

  // These run before the early return, as hooks must on every render; `isCovered` switches them
  // off instead.
  useBackPress(!isCovered, close);
  useDismissal(!isCovered, close);
  // A layer lies over every route, and would hide the one that a notification has opened.
  if (isCovered) return null;

  return (
    <Layer isModal>
      <Animated.View
        role="dialog"
        aria-modal
        aria-label={`Votre année Ivro ${year}`}
        tabIndex={-1}
        style={[styles.window, !isReduced && FADE_IN]}
      >
        {story ? (
          <StoryPager ref={pager} index={index} onSwipe={setWantedIndex}>
            {cards.map((card, position) => (
              <StoryPage
                key={card}
                ref={card === 'personality' ? sharedCard : undefined}
                card={card}
                position={position}
                story={story}
                tagline={tagline}
                isActive={position === index}
                onMove={moveTo}
              />
            ))}
          </StoryPager>
        ) : (
          <Waiting hasFailed={hasFailed} onRetry={reload} />
        )}
        <TopBar cards={cards} index={index} onClose={close} />
        {story && (
          <BottomBar
            index={index}
            isLast={index === lastIndex}
            note={note}
            onMove={moveTo}
            onShare={() => share(story)}
          />
        )}
      </Animated.View>
    </Layer>
  );
}

/**
 * The close button lies outside this, so the viewer can leave during the wait or after a failure.
 */
function Waiting({ hasFailed, onRetry }: { hasFailed: boolean; onRetry(): void }) {
  if (!hasFailed) return <ActivityIndicator color={colors.muted} />;
  return <LoadFailure title="Votre année n’a pas pu se charger" onRetry={onRetry} />;
}

/**
 * `sharedCard` must be attached to the card that is to be captured; the story gives it to the
 * "personality" page alone.
 */
function useStorySharing() {
  const logger = useLogger();
  const sharedCard = useRef<DrawnView>(null);
  // A ref rather than state: it changes at once, so a second tap before the next render already
  // sees it.
  const isSharing = useRef(false);
  const [note, setNote] = useState<string | null>(null);

  async function share(story: YearStory): Promise<void> {
    // The capture takes a moment, and a second tap would open a second sheet.
    if (isSharing.current) return;
    isSharing.current = true;
    const shared = await orNull(
      () => shareStoryCard(sharedCard, shareText(story), logger),
      logger,
      'story_not_shared',
    );
    isSharing.current = false;
    // A successful attempt also clears the note left by an earlier failure.
    setNote(shared ? null : 'Le partage n’a pas pu s’ouvrir.');
  }

  return { sharedCard, note, share };
}

const styles = StyleSheet.create({
  window: {
    flex: 1,
    justifyContent: 'center',
    backgroundColor: colors.bg,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
