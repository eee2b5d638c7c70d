import { counted } from '@/core/base';

export type Occasion = { id: string; emojis: readonly [string, string, string, string]; text: string };

/** The New Year wins over an anniversary of the same day. */
export function occasionOf(now: number, installedAt: number | null): Occasion | null {
  const today = new Date(now);
  const year = today.getFullYear();
  if (today.getMonth() === 0 && today.getDate() === 1) {
    return {
      id: `newyear-${year}`,
      emojis: ['🎆', '🥂', '✨', '🎉'],
      text: `Bonne année ${year} ! Que vos écrans soient beaux et vos soirées longues.`,
    };
  }
  if (installedAt === null) return null;
  const installed = new Date(installedAt);
  const years = year - installed.getFullYear();
  if (years < 1 || !isAnniversary(today, installed)) return null;
  return {
    id: `anniversary-${years}`,
    emojis: ['🎂', '🎈', '🌊', '🎉'],
    text: `Ivro fête ses ${counted(years, 'an')} avec vous !`,
  };
}

/** A 29 February is celebrated on the 28th in the years that lack one. */
function isAnniversary(today: Date, origin: Date): boolean {
  const daysInMonth = new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate();
  return (
    today.getMonth() === origin.getMonth() && today.getDate() === Math.min(origin.getDate(), daysInMonth)
  );
}
