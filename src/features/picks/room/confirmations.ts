/*
 * Builds the texts and the action of each confirmation, without showing or running any. The caller
 * passes the result to the UI, whose call to `run` does the work, shows a toast and then calls
 * `then`.
 */
import type { PicksOutcome, PicksPlayer, PicksService } from '@/core/picks';
import type { Confirmation, Toast } from '@/ui';

/** The three actions that need a confirmation. `then` runs whatever the outcome. */
export function confirmations(service: PicksService, toast: Toast) {
  // Returns a function, so nothing is sent until the user confirms. A refusal arrives as an
  // outcome with a reason, not as an exception: if `work` rejected, both the toast and `then`
  // would be skipped.
  const telling = (work: () => Promise<PicksOutcome>, success: string, then: () => unknown) => async () => {
    const outcome = await work();
    if (outcome.ok) toast(success);
    else toast(outcome.reason, 'error');
    then();
  };

  return {
    // The service gets the `ref`; the nickname serves only the texts.
    kick: (code: string, { ref, nickname }: PicksPlayer, then: () => unknown): Confirmation => ({
      title: `Retirer ${nickname} ?`,
      sub: 'Il ne pourra plus rejoindre ce salon avec le même lien.',
      action: 'Retirer',
      run: telling(() => service.kick(code, ref), `${nickname} a été retiré`, then),
    }),
    leave: (code: string, then: () => unknown): Confirmation => ({
      title: 'Quitter ce salon ?',
      sub: 'Vous n’apparaîtrez plus dans son classement. Vos pronostics restent à vous, dans vos autres salons.',
      action: 'Quitter',
      run: telling(() => service.leave(code), 'Salon quitté', then),
    }),
    forget: (then: () => unknown): Confirmation => ({
      title: 'Supprimer mes données de jeu ?',
      sub: 'Votre pseudo, vos pronostics et vos places dans tous les salons sont effacés du service. Cela ne peut pas être annulé.',
      action: 'Supprimer',
      run: telling(() => service.forgetMe(), 'Données supprimées', then),
    }),
  };
}
