/*
 * Draws the match-evening card and keeps it current between board readings. The evening passed in
 * gives the starting match, a poll replaces it with newer readings, and the plan, status and
 * buttons are derived again from the latest one. Channels arrive separately and later, so much of
 * the layout reserves room for them. One piece of state decides which overlay is open, and the
 * picker, the stadium view and the play button all start playback through `watch`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import { celebrationFor, eveningStatus, planMatchEvening } from '@/core/sports';
import { ChannelPicker } from '@/features/matches/ChannelPicker';
import { Backdrop } from '@/features/matches/card/Backdrop';
import { matchLook } from '@/features/matches/colors/side-colors';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { GoalConfetti } from '@/features/matches/goal/GoalConfetti';
import { StadiumMode } from '@/features/matches/goal/StadiumMode';
import { useGoalFx } from '@/features/matches/goal/useGoalFx';
import { useLiveMatch } from '@/features/matches/polling/sports-pollers';
import { useBoardReplays } from '@/features/matches/rails/useBoardReplays';
import { useWatchMatch } from '@/features/matches/useWatchMatch';
import { otherChannelsLabel, watchOnLabel } from '@/features/matches/wording/labels';
import { openMatch } from '@/state';
import { Button, shape, space, Text, useContentWidth, useScreenLayout, useStable } from '@/ui';
import { EveningBoard } from './EveningBoard';
import { channelReason, noChannelNote } from './evening-texts';
import { useEveningChannels } from './useEveningChannels';
import type { EveningData } from './useEveningData';

const MAX_WIDTH = 760;

/**
 * The parent keys this card by match id, so another match starts with fresh state and no overlay
 * open.
 */
export function MatchEveningCard({ data: { evening, interests, now } }: { data: EveningData }) {
  const { pad, compact } = useScreenLayout();
  // The padding of both edges comes off before the cap applies: 400 wide with a pad of 16 gives
  // 368, while 1000 gives 760.
  const width = Math.min(MAX_WIDTH, useContentWidth() - 2 * pad);
  // When the scores can't be read, the match stays as shown: the planned one may be an older reading.
  const polled = useLiveMatch(async (shown) => shown ?? evening.match, evening.match.id);
  // Before the first polled reading, the match from the board stands in, so everything below has a
  // match to work with.
  const match = useStable(polled ?? evening.match);
  // The callback compares two successive readings of the match. It returns a list, so a change
  // that earns no celebration becomes an empty one.
  const goal = useGoalFx(polled ?? evening.match, (previous, current) => {
    const scored = celebrationFor(previous, current, interests, now);
    return scored ? [scored] : [];
  });
  const { replay, isScoreHidden } = useBoardReplays()(match);
  // The lookup follows the board's match and not the polled one, so a new phase seen only by this
  // card's poll does not start another search.
  const found = useEveningChannels(evening.match);
  // A single value for both overlays means they can't be open together. It also decides who shows
  // a goal: the card's own confetti is removed while the stadium view, which gets the same `goal`,
  // is open.
  const [opened, setOpened] = useState<'channels' | 'stadium' | null>(null);

  // Planning again with only the latest reading lets the phase move on without waiting for the
  // next board.
  const ownPlan = planMatchEvening({ interests, matches: [match], now });
  // The order of the spread matters. If the new plan is null, the earlier evening fills in, but
  // the latest match still replaces its match. `others` must come from the evening, since a plan
  // made from one match can't count the rest.
  const plan = { ...(ownPlan ?? evening), match, others: evening.others };
  const status = eveningStatus(plan);
  const isOver = plan.phase === 'finished';
  // An empty list stands both for a finished match and for a search still running. The buttons
  // below therefore test `found` and `isOver` themselves to tell the two apart.
  const channels = isOver ? [] : (found?.channels ?? []);
  const watchMatch = useWatchMatch(match, channels);
  // The first channel in the user's language gets the main button, so the order set by the search
  // decides which one it is.
  const best = channels.find(({ inLanguage }) => inLanguage)?.channel;
  // The main channel is not counted again: three channels with a best one leave two others, and
  // without a best one all three count.
  const othersLabel = otherChannelsLabel(channels.length - (best ? 1 : 0));

  const close = () => setOpened(null);
  // Closing comes first because this also runs from inside the picker and the stadium view, and
  // neither may stay open over what is being watched.
  function watch(channel: DecoratedChannel): void {
    close();
    watchMatch(channel);
  }

  // When the match is over, its score hidden and a replay known, the play, follow and stadium
  // buttons all drop out. The whole row is then left out, as an empty one would still add the
  // card's gap.
  return (
    <View role="group" aria-label="Soirée match" style={[styles.card, { width }]}>
      <Backdrop {...matchLook(match)} />
      <EveningBoard plan={plan} status={status} hideScore={isScoreHidden} />
      {!(isOver && isScoreHidden && replay) && (
        <View style={styles.actions}>
          {/* Finding the channels takes a moment. The buttons after this one must not move under a thumb then. */}
          {!found && !isOver && <Button small onStage disabled aria-hidden label="" style={styles.watch} />}
          {found && !best && !isOver && (
            <View style={styles.noChannel}>
              <Text style={styles.note}>{noChannelNote(found.usual)}</Text>
            </View>
          )}
          {best && (
            <Button
              small
              onStage
              icon="play"
              label={watchOnLabel(best.name)}
              style={styles.watch}
              onPress={() => watch(best)}
            />
          )}
          {/* The match page would give a hidden score away. Until that is clear, the button's place is kept. */}
          {isScoreHidden && !replay && (
            <Button small onStage disabled aria-hidden label="" style={styles.action} />
          )}
          {!isScoreHidden && (
            <Button
              small
              onStage
              variant="ghost"
              icon="live"
              label="Suivre le match"
              style={styles.action}
              onPress={() => openMatch(match.id)}
            />
          )}
          {!isOver && (
            <Button
              small
              onStage
              variant="ghost"
              icon="full"
              label="Ambiance stade"
              style={styles.action}
              onPress={() => setOpened('stadium')}
            />
          )}
          {othersLabel && (
            <Button
              small
              onStage
              variant="text"
              label={othersLabel}
              hitSlop={6}
              onPress={() => setOpened('channels')}
            />
          )}
          {/* On a phone it has a line of its own, and the page below must not move either. */}
          {!othersLabel && !isOver && (compact || !found) && (
            <Button
              small
              variant="text"
              disabled
              aria-hidden
              label={otherChannelsLabel(1) ?? ''}
              style={styles.invisible}
            />
          )}
        </View>
      )}
      {opened !== 'stadium' && <GoalConfetti goal={goal} />}

      <ChannelPicker
        visible={opened === 'channels'}
        title="Où le regarder"
        sub={`${match.home.shortName} – ${match.away.shortName}`}
        choices={channels.map((entry) => ({
          channel: entry.channel,
          hint: channelReason(entry),
          label: watchOnLabel(entry.channel.name),
          // `watch` closes the picker too, so a choice needs no separate call to `close`.
          onPick: () => watch(entry.channel),
        }))}
        onClose={close}
      />
      <StadiumMode
        visible={opened === 'stadium'}
        onClose={close}
        match={match}
        status={status}
        followedSide={plan.followed === 'away' ? 'away' : 'home'}
        best={best}
        goal={goal}
        onWatch={watch}
      />
    </View>
  );
}

/**
 * `overflow: 'hidden'` on the card clips the backdrop and the falling confetti to its rounded
 * corners.
 */
const styles = StyleSheet.create({
  card: {
    alignSelf: 'center',
    gap: space.s3,
    marginBottom: space.s4,
    padding: space.s4,
    borderRadius: shape.panel,
    overflow: 'hidden',
  },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s2,
  },
  // On a phone it fills a line by itself, and the two others share the next.
  watch: { flexGrow: 1, minWidth: 240 },
  action: { flexGrow: 1, paddingHorizontal: space.s2 },
  invisible: { opacity: 0 },
  // It takes the button's place and height, which also hold three lines of this size.
  noChannel: { flexGrow: 1, flexBasis: 240, justifyContent: 'center', minHeight: 44 },
  note: { fontSize: 12, lineHeight: 14.5, textAlign: 'center', color: SPORT_COLORS.dimInk },
});
