import type { FailureKind } from '@/core/base';
import { failureSentence } from '@/features/sources/failure-sentence';
import type { FormErrors, SourceKind } from './form-values';

const REFUSED = failureSentence('invalid-credentials');
const NOT_A_PLAYLIST =
  'Ce lien ne mène pas à une playlist. Vérifiez l’adresse : elle se termine souvent par .m3u ou .m3u8.';

const NO_ANSWER = 'La source ne répond pas. Le serveur est peut-être momentanément indisponible.';
// Some panels say "not found" to a wrong password or an ended subscription.
const CHECK_ACCOUNT = 'Vérifiez aussi l’adresse, l’identifiant et le mot de passe.';

const REFUSED_CREDENTIALS: Record<SourceKind, FormErrors> = {
  link: { url: REFUSED },
  file: { general: REFUSED },
  account: { password: REFUSED },
};

const INVALID_PLAYLIST: Record<SourceKind, FormErrors> = {
  link: { url: NOT_A_PLAYLIST },
  file: { file: 'Ce fichier ne ressemble pas à une liste de chaînes.' },
  account: { server: NOT_A_PLAYLIST },
};

/** Places a failed import under the field that the user can correct. */
export function errorsFor(failure: FailureKind, kind: SourceKind): FormErrors {
  switch (failure) {
    case 'invalid-credentials':
      return REFUSED_CREDENTIALS[kind];
    case 'invalid-playlist':
      return INVALID_PLAYLIST[kind];
    case 'source-unavailable':
      return { general: kind === 'account' ? `${NO_ANSWER} ${CHECK_ACCOUNT}` : NO_ANSWER };
    default:
      return { general: failureSentence(failure) };
  }
}
