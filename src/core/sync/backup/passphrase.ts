/**
 * Rates a passphrase by its length and its mix of character classes, and pairs the rating with a
 * French hint to display.
 */
export const MIN_PASSPHRASE_LENGTH = 8;

const FAIR_LENGTH = 12;
const STRONG_LENGTH = 16;
const VARIED_CLASS_COUNT = 3;
/**
 * No pattern has the g flag, so test keeps no position between calls.
 */
const CHARACTER_CLASSES = [/[a-zà-ÿ]/, /[A-ZÀ-ß]/, /[0-9]/, /[^\wÀ-ÿ\s]/, /\s/];

const HINTS = {
  'too-short': `Au moins ${MIN_PASSPHRASE_LENGTH} caractères. Une phrase de plusieurs mots est idéale.`,
  weak: 'Faible. Une phrase de plusieurs mots est plus sûre qu’un seul mot.',
  fair: 'Correcte. Ajoutez quelques mots pour la renforcer.',
  strong: 'Solide. Notez-la : elle ne peut pas être retrouvée.',
} as const;

export type PassphraseStrength = keyof typeof HINTS;
export type PassphraseAssessment = { strength: PassphraseStrength; hint: string };

/** Only "too-short" blocks an export; the rest is advice. */
export function assessPassphrase(text: string): PassphraseAssessment {
  const strength = strengthOf(text);
  return { strength, hint: HINTS[strength] };
}

function strengthOf(text: string): PassphraseStrength {
  // Spreading counts code points, so a simple emoji counts as 1, not 2.
  const { length } = [...text];
  const isVaried = CHARACTER_CLASSES.filter((pattern) => pattern.test(text)).length >= VARIED_CLASS_COUNT;
  if (length < MIN_PASSPHRASE_LENGTH) return 'too-short';
  if (length >= STRONG_LENGTH || (length >= FAIR_LENGTH && isVaried)) return 'strong';
  // 'abcdefgh' is weak, 'Abcdef12' fair through its three classes; twelve plain lowercase letters
  // are fair, sixteen strong.
  return length >= FAIR_LENGTH || isVaried ? 'fair' : 'weak';
}
