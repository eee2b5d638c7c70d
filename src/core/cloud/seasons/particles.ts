/**
 * Names the particle effects a theme can use, each with its glyphs and the direction they move.
 */
export type ParticleSpec = { glyphs: readonly string[]; motion: 'fall' | 'rise' };

export type ParticleKind = keyof typeof PARTICLES;

/**
 * "satisfies" checks each entry against ParticleSpec yet keeps the literal keys; a type annotation
 * would widen ParticleKind to string.
 */
export const PARTICLES = {
  pumpkins: { glyphs: ['🎃', '🦇', '👻'], motion: 'fall' },
  snow: { glyphs: ['❄️', '✨'], motion: 'fall' },
  confetti: { glyphs: ['🎉', '🎊', '✨'], motion: 'fall' },
  leaves: { glyphs: ['🍂', '🍁'], motion: 'fall' },
  maple: { glyphs: ['🍁'], motion: 'fall' },
  hearts: { glyphs: ['💕', '💗', '💖'], motion: 'rise' },
  petals: { glyphs: ['🌸', '🌼'], motion: 'fall' },
  clovers: { glyphs: ['☘️', '🍀'], motion: 'fall' },
  notes: { glyphs: ['🎵', '🎶'], motion: 'rise' },
  sparkles: { glyphs: ['✨', '🎆', '⭐'], motion: 'rise' },
  eggs: { glyphs: ['🐣', '🌷', '🥚'], motion: 'fall' },
} satisfies Record<string, ParticleSpec>;
