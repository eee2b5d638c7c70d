/*
 * Shows the events of a match as a list of rows, or a short message when there are none to show.
 * `timelineEvents` decides which events appear and in what order, and `MatchTimeline` pairs each
 * with its team's label before `Moment` draws it. Goals get a tinted row and a bold title.
 */
import { StyleSheet, View } from 'react-native';
import { type BySide, joinPresent } from '@/core/base';
import { eventTitle, isGoal, type MatchDetail, type MatchEvent, minuteLabel } from '@/core/sports';
import { colors, radius, space, T, Text, tabular } from '@/ui';
import { MomentIcon } from './MomentIcon';
import { timelineEvents } from './page-rules';

type MatchTimelineProps = { detail: MatchDetail; all: boolean; labels: BySide<string> };

export function MatchTimeline({ detail, all, labels }: MatchTimelineProps) {
  // The events are filtered into a new array before any reversal, so `detail.events` keeps its own
  // order.
  const events = timelineEvents(detail, all);
  // This tests the filtered list: with `all` off, a match whose events are all filtered out gets
  // the message as well.
  if (events.length === 0) {
    return (
      <T variant="meta" muted style={styles.empty}>
        {detail.phase === 'upcoming'
          ? 'Les faits marquants s’afficheront ici, minute par minute.'
          : 'Aucun fait marquant pour l’instant.'}
      </T>
    );
  }

  return (
    <View role="list" style={styles.list}>
      {events.map((event) => (
        <Moment key={event.id} event={event} team={event.side && labels[event.side]} />
      ))}
    </View>
  );
}

/**
 * `team` is null for an event that belongs to no side, and its line is then left out.
 */
function Moment({ event, team }: { event: MatchEvent; team: string | null }) {
  const minute = minuteLabel(event.minute);
  const title = eventTitle(event);
  // The object is tested, not its numbers, so a score of 0–0 is still shown.
  const score = event.score && `${event.score.home}–${event.score.away}`;
  // Minute and title are joined by a space first, then the rest by commas: "12'", "But", "Lens"
  // and "1–0" give "12' But, Lens, score 1–0".
  const label = joinPresent([joinPresent([minute, title], ' '), team, score && `score ${score}`], ', ');

  return (
    <View accessible role="listitem" aria-label={label} style={[styles.row, isGoal(event) && styles.goalRow]}>
      <Text style={styles.minute}>{minute}</Text>
      <View style={styles.icon}>
        <MomentIcon kind={event.kind} />
      </View>
      <View style={styles.texts}>
        <Text style={[styles.title, isGoal(event) && styles.goalTitle]}>{title}</Text>
        {team ? (
          <T variant="smallMeta" muted>
            {team}
          </T>
        ) : null}
      </View>
      {score && <Text style={styles.score}>{score}</Text>}
    </View>
  );
}

/**
 * The fixed widths of `minute` and `icon` line the titles up from row to row, even when a minute
 * is missing.
 */
const styles = StyleSheet.create({
  empty: { paddingVertical: space.s3, textAlign: 'center' },
  list: { gap: space.s1, marginHorizontal: -6 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 50,
    paddingVertical: 6,
    paddingLeft: 2,
    paddingRight: 10,
  },
  goalRow: { borderRadius: radius.md, backgroundColor: colors.fgSoft },
  minute: { ...tabular, width: 42, fontSize: 13, fontWeight: '600', textAlign: 'right', color: colors.muted },
  icon: { width: 22, alignItems: 'center' },
  texts: { flex: 1, gap: 1 },
  title: { fontSize: 14, lineHeight: 19, color: colors.fg },
  goalTitle: { fontWeight: '700' },
  score: { ...tabular, fontSize: 18, fontWeight: '700', color: colors.fg },
});
