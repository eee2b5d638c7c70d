/*
 * Lets a seasonal theme's glyphs drift up or down the window as decoration that takes no touches.
 * SeasonParticles decides whether anything shows, ParticleField turns the theme's phase and the
 * window's width into plans, and Particle turns a plan into an endless keyframe animation. No plan
 * is kept in state: a render works them out again, and the theme's id as seed makes them come out
 * the same.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { PARTICLES, type ParticleKind, type ParticleSpec, type SeasonTheme } from '@/core/cloud';
import { usePlayerPresentation } from '@/state';
import { Text, useMotion } from '@/ui';
import { CLOCK_MS, type ParticlePlan, particleCount, particleStyle, planParticles } from './particle-plan';
import { useSeasonMoment } from './season-store';

// Enough for the fastest sway to look round, and a multiple of the fade's sixth.
const KEYFRAMES = 96;

export function SeasonParticles() {
  const theme = useSeasonMoment()?.theme;
  const { reduced } = useMotion();
  const isUnderPlayer = usePlayerPresentation() === 'full';
  // The hooks run above this return, so their order holds whether or not particles show.
  if (!theme?.particles || reduced || isUnderPlayer) return null;
  return <ParticleField kind={theme.particles} seed={theme.id} phase={theme.phase} />;
}

function ParticleField({
  kind,
  seed,
  phase,
}: {
  kind: ParticleKind;
  seed: string;
  phase: SeasonTheme['phase'];
}) {
  const { width, height } = useWindowDimensions();
  const spec: ParticleSpec = PARTICLES[kind];
  // The lanes divide the width by the count, so a new count moves them. `left` is also the key, so
  // the particles then mount afresh.
  const plans = planParticles({ seed, count: particleCount(phase, width), glyphs: spec.glyphs.length });

  return (
    <View aria-hidden testID="season-particles" style={styles.field}>
      {plans.map((plan) => (
        <Particle key={plan.left} plan={plan} spec={spec} left={plan.left * width} height={height} />
      ))}
    </View>
  );
}

/** A keyframe animation runs off the JavaScript thread, which an endless animation must not keep busy. */
function Particle({
  plan,
  spec,
  left,
  height,
}: {
  plan: ParticlePlan;
  spec: ParticleSpec;
  left: number;
  height: number;
}) {
  // With 2 to 4 cycles a minute, a crossing takes 30, 20 or 15 seconds.
  const crossingMs = CLOCK_MS / plan.cycles;
  // The extra entry supplies 100%, so the last step has a keyframe of its own.
  const frames = Array.from({ length: KEYFRAMES + 1 }, (_, step) => [
    `${(step * 100) / KEYFRAMES}%`,
    particleStyle(plan, spec.motion, height, step / KEYFRAMES),
  ]);

  // The negative delay starts a particle part-way: phase 0.25 of a 20-second crossing begins 5
  // seconds in.
  return (
    <Animated.View
      style={[
        styles.particle,
        {
          left,
          animationName: Object.fromEntries(frames),
          animationDuration: crossingMs,
          animationDelay: -plan.phase * crossingMs,
          animationIterationCount: 'infinite',
          animationTimingFunction: 'linear',
        },
      ]}
    >
      <Text allowFontScaling={false} style={{ fontSize: plan.size }}>
        {spec.glyphs[plan.glyph]}
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  field: { position: 'absolute', inset: 0, overflow: 'hidden', pointerEvents: 'none' },
  particle: { position: 'absolute', top: 0, opacity: 0 },
});
