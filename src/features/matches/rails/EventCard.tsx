/*
 * Shows one event of the guide in one of two forms, chosen at each render: a `MatchCard` once
 * polling has found a live match, a `GuideCard` until then or when there is none. Both get the
 * same footer, which plays the event's first channel and opens a picker for the others. The picker
 * is a sibling of the card, so it stays open when a poll swaps one form for the other.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MatchNightEvent } from '@/core/library';
import { ChannelPicker } from '@/features/matches/ChannelPicker';
import { Figure } from '@/features/matches/card/FaceOff';
import { MatchCard } from '@/features/matches/card/MatchCard';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { pickHandler } from '@/features/matches/pick-handler';
import { useLiveMatch, usePredictionsEnabled } from '@/features/matches/polling/sports-pollers';
import {
  matchA11yLabel,
  otherChannelsLabel,
  shortLeague,
  watchOnLabel,
} from '@/features/matches/wording/labels';
import { matchStatus, type WindowStatus, withoutTime } from '@/features/matches/wording/time-window';
import { followHandler, useApp } from '@/state';
import { Button, colors, hhmm, space, Text } from '@/ui';
import { GuideCard } from './GuideCard';
import { TextActions } from './TextActions';

/** A televised match: with its score when a scoreboard knows it, else as the guide announces it. */
export function EventCard({ event, now }: { event: MatchNightEvent; now: number }) {
  const { services, playChannel } = useApp();
  const showPredictions = usePredictionsEnabled();
  // The arrow is new at each render, but the poll loop calls the latest one and restarts only when
  // `event.key` changes or the screen is covered or uncovered. `liveForEvent` is asked while no
  // match is known, or when refreshing the known one finds nothing; after an empty answer the next
  // try comes 5 minutes later.
  const match = useLiveMatch(() => services.sports.liveForEvent(event), event.key);
  const [isSheetOpen, setSheetOpen] = useState(false);
  const [best, ...others] = event.channels;
  // This return must stay below the hooks, so that they run in the same order when an event gains
  // or loses its channels.
  if (!best) return null;

  // This status comes from the event and the time alone, and serves only the guide form.
  const status = matchStatus(event, now);
  const othersLabel = otherChannelsLabel(others.length);
  // With no label for other channels the action list holds just `false`, and `TextActions` keeps
  // its empty row so that the footer's height doesn't change.
  const actions = (
    <>
      <Button small onStage icon="play" label={watchOnLabel(best.name)} onPress={() => playChannel(best)} />
      <TextActions
        actions={[othersLabel !== null && { label: othersLabel, onPress: () => setSheetOpen(true) }]}
      />
    </>
  );

  return (
    <>
      {match ? (
        <MatchCard
          fill
          size="compact"
          match={match}
          now={now}
          showPredictions={showPredictions}
          riskNotice={false}
          onPress={followHandler(match.id)}
          onPick={pickHandler(match, now)}
          footer={actions}
        />
      ) : (
        <GuideCard
          event={event}
          label={matchA11yLabel({ title: event.title, competition: event.competition, status: status.text })}
          head={<StatusRow status={status} start={event.start} />}
          competition={event.competition && shortLeague(event.competition)}
          footer={actions}
        />
      )}
      <ChannelPicker
        visible={isSheetOpen}
        title="Autres chaînes"
        sub={event.title}
        choices={others.map((channel) => ({
          channel,
          hint: channel.now?.title,
          label: watchOnLabel(channel.name),
          // Each choice plays its own channel; the first channel isn't listed, since the main
          // button already plays it.
          onPick: () => playChannel(channel),
        }))}
        onClose={() => setSheetOpen(false)}
      />
    </>
  );
}

/**
 * The start time has its own figure at the end of the row, so the status text passes through
 * `withoutTime` first.
 */
function StatusRow({ status, start }: { status: WindowStatus; start: number }) {
  return (
    <View style={styles.row}>
      <View style={[styles.dot, { backgroundColor: status.live ? colors.accent : colors.muted }]} />
      <Text numberOfLines={1} style={styles.status}>
        {withoutTime(status.text)}
      </Text>
      <Figure size={22} text={hhmm(start)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  dot: { width: 7, height: 7, borderRadius: 4 },
  status: { flex: 1, fontSize: 12.5, fontWeight: '600', color: SPORT_COLORS.dimInk },
});
