/*
 * Shows one replay as a `MatchCard` when a live match is found for it, else as a `GuideCard`
 * headed by a line about when it aired. The footer is common to both: it starts the first airing,
 * and offers the highlights, the other airings and the score switch as far as they apply. Whether
 * the score is hidden is decided by the parent, which gets each change through `onHideScore`.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { withDe } from '@/core/base';
import { replayKicker } from '@/core/catalogue';
import type { ReplayMatch } from '@/core/library';
import { useReplay } from '@/features/channels';
import { ChannelPicker } from '@/features/matches/ChannelPicker';
import { MatchCard } from '@/features/matches/card/MatchCard';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { useLiveMatch } from '@/features/matches/polling/sports-pollers';
import { followHandler, useApp } from '@/state';
import { Text } from '@/ui';
import { GuideCard } from './GuideCard';
import { ReplayFooter } from './ReplayFooter';
import { TextActions } from './TextActions';

/**
 * The card keeps no copy of `scoreHidden`: a press on the switch changes nothing on screen until
 * the parent passes the new value.
 */
type ReplayCardProps = {
  event: ReplayMatch;
  now: number;
  scoreHidden: boolean;
  onHideScore: (hidden: boolean) => void;
};

export function ReplayCard({ event, now, scoreHidden, onHideScore }: ReplayCardProps) {
  const { sports } = useApp().services;
  const startReplay = useReplay();
  // A replay usually finds a finished match, for which the delay is null: polling then ends after
  // that one load, until the card is uncovered or its key changes.
  const match = useLiveMatch(() => sports.liveForEvent(event), event.key);
  const [isSheetOpen, setSheetOpen] = useState(false);
  const { title, highlights } = event;
  const [best, ...others] = event.airings;
  // Placed after the hooks, whose order must not depend on whether there are airings.
  if (!best) return null;

  const kicker = replayKicker(best.program.start, now);
  // An action that doesn't apply leaves a falsy entry, which `TextActions` skips. The score switch
  // needs a match known to be finished, so it is absent on the guide form, which has no score to
  // hide.
  const actions = (
    <>
      <ReplayFooter replay={event} />
      <TextActions
        actions={[
          highlights && {
            label: 'Résumé',
            accessibilityLabel: `Résumé ${withDe(title)} sur ${highlights.channel.name}`,
            // The highlights have their own channel and programme, which may differ from those of
            // the first airing.
            onPress: () => startReplay(highlights.channel, highlights.program),
          },
          others.length > 0 && { label: 'Autres chaînes', onPress: () => setSheetOpen(true) },
          match?.status === 'finished' && {
            label: scoreHidden ? 'Afficher le score' : 'Masquer le score',
            // Asks for the opposite of the value now shown.
            onPress: () => onHideScore(!scoreHidden),
          },
        ]}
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
          showPredictions={false}
          hideScore={scoreHidden}
          // The match page would give the score away.
          onPress={scoreHidden ? undefined : followHandler(match.id)}
          footer={actions}
        />
      ) : (
        <GuideCard
          event={event}
          label={`${title}, ${kicker}`}
          head={
            <Text numberOfLines={1} style={styles.kicker}>
              {kicker}
            </Text>
          }
          competition={event.competition}
          footer={actions}
        />
      )}
      <ChannelPicker
        visible={isSheetOpen}
        title="Revoir sur une autre chaîne"
        sub={title}
        choices={others.map(({ channel, program }) => ({
          channel,
          label: `Revoir ${title} sur ${channel.name}`,
          // Each airing is started with its own programme, since the same match can have another
          // start on another channel.
          onPick: () => startReplay(channel, program),
        }))}
        onClose={() => setSheetOpen(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  kicker: { fontSize: 12.5, fontWeight: '600', color: SPORT_COLORS.dimInk },
});
