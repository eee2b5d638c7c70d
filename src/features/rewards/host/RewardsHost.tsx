/*
 * Connects the reward logic to the screen. `RewardMoments` listens to the player, the foreground
 * and the reward events, and calls back for a toast, a celebration or the wave; the host keeps the
 * resulting state and draws it. At most one celebration is held at a time, and a new one replaces
 * it.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { systemClock, systemTimers } from '@/core/base';
import { foreground, onReward, useApp, useLogger } from '@/state';
import { haptic, useReducedMotion, useToast, z } from '@/ui';
import { Confetti } from './Confetti';
import type { ConfettiMode } from './confetti-plan';
import { RewardMoments } from './reward-moments';
import { WaveOverlay } from './WaveOverlay';

type RewardCelebration = { id: number; seed: number; mode: ConfettiMode; emojis?: readonly string[] };

const PIECES = { burst: 80, rain: 36 };
const SEED_STEP = 7919;
const SEED_SPREAD = 10_000;

/** Greetings, new badges and the wave, over everything but the toasts. It lets touches through. */
export function RewardsHost() {
  const { services, player } = useApp();
  const logger = useLogger();
  const toast = useToast();
  const isReduced = useReducedMotion();
  const [celebration, setCelebration] = useState<RewardCelebration | null>(null);
  const [isWaveVisible, setWaveVisible] = useState(false);
  const lastId = useRef(0);

  // These two always see the latest toast function and motion setting, so a change of either does
  // not restart `RewardMoments`.
  const announce = useEffectEvent((text: string) => toast(text));
  const celebrate = useEffectEvent((mode: ConfettiMode, emojis?: readonly string[]) => {
    // The vibration comes before the motion check, so it is still asked for when the confetti is
    // left out.
    haptic('success');
    if (isReduced) return;
    lastId.current += 1;
    const id = lastId.current;
    // The id makes successive seeds differ and the clock varies them between runs: id 1 with a
    // clock ending in 1234 gives 7919 + 1234 = 9153.
    setCelebration({ id, seed: id * SEED_STEP + (systemClock() % SEED_SPREAD), mode, emojis });
  });

  // `start` returns the function that stops it, which serves as the effect's cleanup.
  useEffect(
    () =>
      new RewardMoments({
        rewards: services.rewards,
        player,
        foreground,
        onReward,
        toast: (text) => announce(text),
        celebrate: (mode, emojis) => celebrate(mode, emojis),
        showWave: setWaveVisible,
        now: systemClock,
        timers: systemTimers,
        logger,
      }).start(),
    [services, player, logger],
  );

  // A new id remounts the confetti and so starts it afresh. `onDone` clears the state only if its
  // own celebration is still the current one.
  return (
    <View style={styles.layer}>
      <WaveOverlay visible={isWaveVisible} />
      {celebration && (
        <Confetti
          key={celebration.id}
          seed={celebration.seed}
          mode={celebration.mode}
          emojis={celebration.emojis}
          count={PIECES[celebration.mode]}
          onDone={() => setCelebration((current) => (current === celebration ? null : current))}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: z.rewards, pointerEvents: 'none' },
});
