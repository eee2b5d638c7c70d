/*
 * Shows a card for a short while for each zap event, with the lines that previewLines makes of it.
 * The outer layer stays mounted without an event, so the live region is already there when its
 * text changes. The card is keyed by the event's id: a new zap mounts a fresh one, whose animation
 * and timers begin again. It ends by passing null to onGone, and stays mounted until the owner
 * clears the event.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { StageCentre } from '@/features/player/stage/StageCentre';
import { STAGE_LOGO, stageStyles } from '@/features/player/stage-look';
import type { ZapPreviewEvent } from '@/state';
import { ChannelLogo, curve, duration, radius, stage, Text, timeTo, useLiveRegion, useMotion } from '@/ui';
import { previewLines } from './preview-lines';

const SHOWN_MS = 1500;
const SLIDE = 36;

type ZapPreviewProps = { event: ZapPreviewEvent | null; footHeight: number; onGone(event: null): void };

/** Names the channel that a zap has reached, before its picture is there. */
export function ZapPreview({ event, footHeight, onGone }: ZapPreviewProps) {
  const live = useLiveRegion(event && spokenPreview(event));
  return (
    <View aria-live={live} style={styles.layer}>
      <StageCentre footHeight={footHeight}>
        {event && <PreviewCard key={event.id} event={event} onGone={onGone} />}
      </StageCentre>
    </View>
  );
}

function PreviewCard({ event, onGone }: { event: ZapPreviewEvent; onGone(event: null): void }) {
  const { reduced, enterDuration } = useMotion();
  const entry = useSharedValue(0);
  const visibility = useSharedValue(1);
  // A direction of 1 starts the card 36 below its place, and halfway through the entry it is 18
  // away. With reduced motion it only fades.
  const offset = reduced ? 0 : event.direction * SLIDE;

  // onGone has to stay the same function between renders, as a new one starts both timers again.
  useEffect(() => {
    entry.set(timeTo(1, enterDuration, curve.enter));
    const leaving = setTimeout(() => visibility.set(timeTo(0, duration.fast, curve.exit)), SHOWN_MS);
    // Waits for the fade as well. At SHOWN_MS alone the card would be removed before it had faded.
    const gone = setTimeout(() => onGone(null), SHOWN_MS + duration.fast);
    // A second zap within that time unmounts this card. Left running, its timer would clear the
    // newer event.
    return () => {
      clearTimeout(leaving);
      clearTimeout(gone);
    };
  }, [entry, visibility, enterDuration, onGone]);

  // Two values, so that leaving changes the opacity alone and the card doesn't slide back.
  const sliding = useAnimatedStyle(() => ({
    opacity: entry.get() * visibility.get(),
    transform: [{ translateY: offset * (1 - entry.get()) }],
  }));

  const { title, channel, following, skipped } = previewLines(event);
  return (
    <Animated.View
      accessible
      aria-label={spokenPreview(event)}
      style={[stageStyles.card, styles.card, sliding]}
    >
      <ChannelLogo
        name={event.name}
        logoUrl={event.logoUrl}
        width={72}
        height={52}
        base={14}
        {...STAGE_LOGO}
      />
      <View style={styles.lines}>
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        <Line text={channel} opacity={0.75} />
        <Line text={following} opacity={0.6} />
        <Line text={skipped} opacity={0.5} />
      </View>
    </Animated.View>
  );
}

/**
 * Leaves out the skipped channels, and drops the lines that are null: "Le Journal, M6, Ensuite ·
 * 21:00 Capital".
 */
function spokenPreview(event: ZapPreviewEvent): string {
  const { title, channel, following } = previewLines(event);
  return [title, channel, following].filter(Boolean).join(', ');
}

function Line({ text, opacity }: { text: string | null; opacity: number }) {
  return text === null ? null : (
    <Text numberOfLines={1} style={[stageStyles.note, { opacity }]}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    maxWidth: '100%',
    paddingVertical: 14,
    paddingLeft: 14,
    paddingRight: 20,
    borderRadius: radius.lg,
    pointerEvents: 'none',
  },
  lines: { flexShrink: 1, gap: 2 },
  title: { fontSize: 19, lineHeight: 24, fontWeight: '600', color: stage.fg },
});
