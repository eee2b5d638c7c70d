/*
 * Fills the mini player beside its thumbnail: the texts and buttons, a thin progress line and,
 * after a failure, a message that retries when pressed. `miniLines` chooses the two texts from the
 * model, and `NowPlayingBar` draws them and reports presses back to the model's actions. Progress
 * has two sources: the share watched when the item isn't live, and the clock for a programme in
 * the guide.
 */
import { StyleSheet, View } from 'react-native';
import { dottedLine, miniPlayerErrorText } from '@/core/base';
import { type PlayerState, SKIP_MS } from '@/core/playback';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { usePlayerSelector } from '@/state';
import { colors, glass, Icon, PressTarget, Progress, progressOf, radius, semantic, Text } from '@/ui';
import { miniLines } from './mini-lines';
import { NowPlayingBar } from './NowPlayingBar';
import { BAR_END } from './NowPlayingFrame';

// On a narrower bar, the two skip buttons would leave the title a few letters.
const SKIP_BUTTONS_FROM_WIDTH = 360;

/** What follows the video thumbnail in the mini frame. */
export function MiniPlayer({ model, width }: { model: PlayerModel; width: number }) {
  const { view, info, route, now, actions } = model;
  const { item, isLive, status } = view;
  // Undefined without a channel and possibly empty without a guide; the programme line below is
  // then left out.
  const programme = info.channel?.now;
  const isPaused = status === 'paused';
  const { title, detail } = miniLines({
    live: isLive,
    programme: programme?.title ?? null,
    channel: info.channel?.name ?? null,
    item: item?.title ?? null,
    subtitle: item?.subtitle ?? null,
  });
  // A condition that doesn't hold leaves `false` in the list, so the notes about another route and
  // a pause appear only when they apply.
  const details = [detail, route.kind !== 'here' && 'Diffusion en cours', isPaused && 'en pause'];

  // Skips need both a stream that can seek and enough width: a live stream with `canSeek` gets
  // them at 360 but not at 359. The bar reports only a direction, which is turned into
  // milliseconds here.
  return (
    <>
      <NowPlayingBar
        title={title}
        detail={dottedLine(...details)}
        live={isLive}
        paused={isPaused}
        seekable={(!isLive || view.canSeek) && width >= SKIP_BUTTONS_FROM_WIDTH}
        width={width}
        onToggle={actions.togglePause}
        onSeek={(direction) => actions.seekBy(direction * SKIP_MS)}
        onExpand={model.expand}
        onClose={model.closePlayer}
      />
      {!isLive && <WatchedLine />}
      {programme && <ProgressLine value={progressOf(programme.start, programme.end, now)} />}
      {status === 'error' && (
        <PressTarget role="button" accessibilityHint="Réessayer" onPress={actions.retry} style={styles.error}>
          <Icon name="alert" size={14} color={semantic.live} />
          <Text numberOfLines={2} style={styles.errorText}>
            {miniPlayerErrorText(model.failure, item?.kind, view.liveRetry, view.hasPlayed)}
          </Text>
        </PressTarget>
      )}
    </>
  );
}

/**
 * The position is read in this small component so that its frequent changes needn't render the
 * whole mini player again.
 */
function WatchedLine() {
  const share = usePlayerSelector(watchedShare);
  return share === null ? null : <ProgressLine value={share} />;
}

/**
 * Null means that there is no line to draw, because the duration is unknown or zero. Minute 45 of
 * 90 gives 0.5; a position past the end is capped at 1.
 */
function watchedShare({ positionMs, durationMs }: PlayerState): number | null {
  return durationMs !== null && durationMs > 0 ? Math.min(1, positionMs / durationMs) : null;
}

/**
 * Drawn over the bottom edge and deaf to presses, so it can't block the buttons of the bar.
 */
function ProgressLine({ value }: { value: number }) {
  return (
    <View style={styles.line}>
      <Progress value={value} height={2} track={glass.thick.border} />
    </View>
  );
}

/**
 * The line is inset by the radius of the bar's round ends, which keeps it on the straight part of
 * the edge. The error's `bottom` is the full bar height less 4, so it overlaps the upper edge by
 * 4.
 */
const styles = StyleSheet.create({
  line: { position: 'absolute', left: BAR_END, right: BAR_END, bottom: 1, pointerEvents: 'none' },
  // It sits on the bar's upper edge, where it hides neither the title nor a button.
  error: {
    position: 'absolute',
    left: 12,
    right: 12,
    bottom: 2 * BAR_END - 4,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 34,
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderColor: colors.liveHalo,
    borderRadius: radius.lg,
    backgroundColor: colors.raised,
  },
  errorText: { flexShrink: 1, fontSize: 12.5, fontWeight: '600', color: colors.fg },
});
