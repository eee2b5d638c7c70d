/**
 * Holds the French texts of the PIN forms, and turns the lock's result codes into messages and the
 * presence of a PIN into the gate's wording.
 */
export const PIN_FAILURE = 'Le code n’a pas pu être enregistré. Réessayez.';
export const PIN_MISMATCH = 'Les deux codes ne correspondent pas.';

const PIN_MESSAGES = new Map([
  ['format', 'Le code doit contenir 4 à 6 chiffres.'],
  ['wrong', 'Code incorrect.'],
  ['missing', 'Définissez d’abord un code.'],
]);

/** The message for a result code of the lock. Any other text is already a message. */
export function pinMessage(result: string | null | undefined): string | null {
  // An absent result counts as success, just like 'ok', and gives no message.
  if (!result || result === 'ok') return null;
  // 'wrong' becomes 'Code incorrect.', while an unknown text is returned as it is.
  return PIN_MESSAGES.get(result) ?? result;
}

export function gateCopy(hasPin: boolean): { title: string; sub: string; action: string } {
  return hasPin
    ? { title: 'Contenus adultes', sub: 'Saisissez votre code de 4 à 6 chiffres.', action: 'Ouvrir' }
    : {
        title: 'Protéger les contenus adultes',
        sub: 'Choisissez un code de 4 à 6 chiffres. Il sera demandé à chaque ouverture.',
        action: 'Définir et ouvrir',
      };
}
