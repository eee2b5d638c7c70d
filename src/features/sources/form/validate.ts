/*
 * Turns the values of the source form into error messages keyed by field, where an empty object
 * means there is nothing to correct. The kind of source chooses which origin fields are checked,
 * and the guide address is then checked whatever the kind. When a source is being edited, an
 * origin field or password left empty can pass, because the stored one may be kept.
 */
import { parseUrl } from '@/core/base';
import {
  EXAMPLE_SERVER,
  type FormErrors,
  type FormValues,
  type SourceFormDraft,
  type SourceKind,
} from './form-values';

const WEB_ADDRESS = /^https?:\/\/[^\s/$.?#].\S*$/i;
/**
 * Takes a bare host such as `box` or `box:8080`. A path after it fails, so `box/live` needs its
 * scheme to pass as a web address.
 */
const HOST_AND_PORT = /^[\w.-]+(?::\d+)?$/;

export function validate(values: FormValues, editing: SourceFormDraft | null): FormErrors {
  const errors = originErrors(values, editing);
  const epgUrl = values.epgUrl.trim();
  if (epgUrl && !WEB_ADDRESS.test(epgUrl)) {
    errors.epg = 'L’adresse du guide doit commencer par http:// ou https://.';
  }
  return errors;
}

/**
 * With nothing being edited, `editing?.kind` is undefined and matches no kind, so a new source
 * must supply its origin.
 */
export function canKeepOrigin(kind: SourceKind, editing: SourceFormDraft | null): boolean {
  return editing?.kind === kind && !editing.isLocked;
}

/** The stored password is only ever sent to the host it was typed for. */
export function canKeepPassword(server: string, editing: SourceFormDraft | null): boolean {
  if (!editing || !canKeepOrigin('account', editing)) return false;
  const host = hostOf(server);
  // Two addresses that can't be parsed would both give undefined and compare as equal, hence the
  // first test.
  return host !== undefined && host === hostOf(editing.server);
}

function originErrors(values: FormValues, editing: SourceFormDraft | null): FormErrors {
  switch (values.kind) {
    case 'link': {
      const url = values.url.trim();
      if (WEB_ADDRESS.test(url) || (canKeepOrigin('link', editing) && !url)) return {};
      return {
        url: 'Ce lien ne mène pas à une playlist. Vérifiez l’adresse : elle commence par http:// ou https://.',
      };
    }
    case 'file':
      return values.file || canKeepOrigin('file', editing)
        ? {}
        : { file: 'Choisissez un fichier .m3u ou .m3u8.' };
    case 'account':
      return accountErrors(values, editing);
  }
}

function accountErrors(values: FormValues, editing: SourceFormDraft | null): FormErrors {
  const errors: FormErrors = {};
  const server = values.server.trim();
  if (!WEB_ADDRESS.test(server) && !HOST_AND_PORT.test(server)) {
    errors.server = `Indiquez l’adresse du serveur, par exemple ${EXAMPLE_SERVER}.`;
  }
  if (!values.username.trim()) errors.username = 'Indiquez votre identifiant.';
  if (!values.password && !canKeepPassword(server, editing)) errors.password = 'Indiquez votre mot de passe.';
  return errors;
}

function hostOf(server: string): string | undefined {
  const address = server.trim();
  // Without a scheme, the URL syntax would read `box:8080` as the scheme `box:` and find no host.
  return parseUrl(WEB_ADDRESS.test(address) ? address : `http://${address}`)?.hostname;
}
