/*
 * Lays out the page of a match whose detail has loaded: hero, watch buttons, channels and detail
 * tabs, plus a stadium mode that opens on demand. The detail is first turned into a match, which
 * feeds the channel lookup, the goal burst and the children. The buttons, the channel list and the
 * stadium all start playback through `watch`, which closes the stadium first.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { localizeSides, type MatchChannelRow } from '@/core/library';
import { isRunning, liveMatchOfDetail, type MatchDetailResult } from '@/core/sports';
import { useReplay } from '@/features/channels';
import { replayOnLabel, StadiumMode, useWatchMatch, watchOnLabel } from '@/features/matches';
import { useApp } from '@/state';
import { Button, Panel, space, T, useScreenLayout } from '@/ui';
import { DetailPanel } from './DetailPanel';
import { stadiumStatus } from './hero-view';
import { MatchHero } from './MatchHero';
import { useGoalBurst } from './useGoalBurst';
import { useMatchChannels } from './useMatchChannels';
import { WhereToWatch } from './WhereToWatch';

/**
 * From this window width the channels get a column of their own beside the rest.
 */
const WIDE_FROM = 960;

export function Follow({ result, isKept }: { result: MatchDetailResult; isKept: boolean }) {
  const { prefs } = useApp();
  const wide = useScreenLayout().width >= WIDE_FROM;
  const { detail } = result;
  const match = localizeSides(liveMatchOfDetail(detail));
  const channels = useMatchChannels(match);
  // A kept result isn't handed on, so the hook has no result to draw a goal from.
  const burst = useGoalBurst(isKept ? undefined : result, match);
  const [isStadiumOpen, setStadiumOpen] = useState(false);

  // Only `mine` can supply the main button. When all the channels are in `others`, the reader
  // picks one from the list instead.
  const best = channels?.mine[0];
  const isOn = isRunning(detail.phase);
  // Turns false as soon as the channels arrive, and `best` needs them, so the blank button and the
  // real one never show together.
  const mayBeOnAir = !channels && detail.phase !== 'finished';
  // Rows of a replay are left out, as this list is for watching live. It is empty until the
  // channels arrive.
  const liveRows = [...(channels?.mine ?? []), ...(channels?.others ?? [])].filter(({ replay }) => !replay);
  const watchMatch = useWatchMatch(match, liveRows);
  const startReplay = useReplay();
  function watch({ channel, programme, replay }: MatchChannelRow): void {
    setStadiumOpen(false);
    // A replay starts from its programme, so a row without one goes to `watchMatch`.
    if (replay && programme) void startReplay(channel, programme);
    else watchMatch(channel);
  }

  // Used either below the buttons or in the side column. Crossing the wide limit changes its
  // parent, so React mounts it afresh and drops any state inside.
  const whereToWatch = (
    <Panel>
      <WhereToWatch
        channels={channels}
        preferred={prefs.preferredLanguages}
        finished={detail.phase === 'finished'}
        onWatch={watch}
      />
    </Panel>
  );

  // While the stadium is open the hero gets no burst, so that a goal isn't celebrated in both. The
  // stadium is given the best channel only if that is live; for a replay it gets undefined.
  return (
    <>
      <View style={styles.columns}>
        <View style={styles.main}>
          <MatchHero match={match} result={result} burst={isStadiumOpen ? null : burst} wide={wide} />
          {(best || isOn || mayBeOnAir) && (
            <View style={styles.actions}>
              {/* Finding the channels takes a moment. What follows must not move under a thumb then. */}
              {mayBeOnAir && <Button disabled aria-hidden label="" style={[styles.action, styles.awaited]} />}
              {best && (
                <Button
                  icon="play"
                  label={watchLabel(best)}
                  style={styles.action}
                  onPress={() => watch(best)}
                />
              )}
              {isOn && (
                <Button
                  variant="ghost"
                  icon="full"
                  label="Ambiance stade"
                  style={styles.action}
                  onPress={() => setStadiumOpen(true)}
                />
              )}
            </View>
          )}
          {!wide && whereToWatch}
          <DetailPanel match={match} detail={detail} wide={wide} />
        </View>
        {wide && <View style={styles.side}>{whereToWatch}</View>}
      </View>
      <T variant="smallMeta" muted style={styles.credit}>
        Données ESPN, à titre indicatif, avec quelques secondes de retard possibles.
      </T>
      <StadiumMode
        visible={isStadiumOpen}
        onClose={() => setStadiumOpen(false)}
        match={match}
        status={stadiumStatus(detail)}
        followedSide="home"
        best={best?.replay ? undefined : best?.channel}
        goal={burst}
        onWatch={() => best && watch(best)}
      />
    </>
  );
}

/**
 * A replay is named as such whatever its `via`. Otherwise only a row found through the programme
 * gets the firm label, and the rest merely suggest trying the channel.
 */
function watchLabel({ channel, via, replay }: MatchChannelRow): string {
  if (replay) return replayOnLabel(channel.name);
  return via === 'programme' ? watchOnLabel(channel.name) : `Essayer sur ${channel.name}`;
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s4 },
  main: { flex: 1, minWidth: 0, gap: 14 },
  side: { width: 380 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2 },
  action: { flexGrow: 1 },
  awaited: { minWidth: 240 },
  credit: { lineHeight: 18 },
});
