import { describe, expect, test } from 'vitest';
import type { FailureKind } from '@/core/base';
import { errorsFor } from './errors-for';
import {
  type FormValues,
  initialValues,
  type SourceFormDraft,
  type SourceKind,
  withChanges,
  withDevAccount,
} from './form-values';
import { importLabel, inputToDraft, inputToEdit } from './submission';
import { validate } from './validate';

const LINK: SourceFormDraft = {
  sourceId: 's',
  kind: 'link',
  name: 'Salon',
  server: '',
  username: '',
  fileName: null,
};
const FILE: SourceFormDraft = { ...LINK, kind: 'file', fileName: 'tv.m3u' };
const ACCOUNT: SourceFormDraft = {
  ...LINK,
  kind: 'account',
  server: 'http://tv.test:8080',
  username: 'jean',
};
const SIGNED_IN = { kind: 'account', username: 'jean', password: ' ' } as const;

const filled = (editing: SourceFormDraft | null, typed: Partial<FormValues>) => ({
  ...initialValues(editing),
  ...typed,
});

test.each<[string, SourceFormDraft | null, Partial<FormValues>, string[]]>([
  ['no link', null, {}, ['url']],
  ['a scheme alone', null, { url: 'https://' }, ['url']],
  ['a link with a space in it', null, { url: 'http://tv.test/ma liste' }, ['url']],
  ['a pasted link', null, { url: ' HTTP://tv.test/a.m3u\n' }, []],
  ['no file', null, { kind: 'file' }, ['file']],
  ['a blank account', null, { kind: 'account', username: ' ' }, ['server', 'username', 'password']],
  ['a bare host and port', null, { ...SIGNED_IN, server: 'tv.test:8080' }, []],
  ['an accented bare host', null, { ...SIGNED_IN, server: 'télé.test' }, ['server']],
  ['a guide that is no web address', LINK, { epgUrl: 'guide.xml' }, ['epg']],
  ['an edit that keeps the link', LINK, { url: ' ' }, []],
  ['an edit that keeps the file', FILE, {}, []],
  ['a file that becomes a link', FILE, { kind: 'link' }, ['url']],
  ['an edit that keeps the password', ACCOUNT, {}, []],
  ['the same host written another way', ACCOUNT, { server: 'TV.test:25461' }, []],
  ['an account whose password stayed on another phone', { ...ACCOUNT, isLocked: true }, {}, ['password']],
  ['a link that stayed there', { ...LINK, isLocked: true }, {}, ['url']],
  ['a file that stayed there', { ...FILE, isLocked: true }, {}, ['file']],
  ['another host', ACCOUNT, { server: 'http://autre.test:8080' }, ['password']],
  ['another host behind the old name', ACCOUNT, { server: 'http://tv.test:8080@autre.test' }, ['password']],
  ['a link that becomes an account', LINK, { ...SIGNED_IN, server: 'tv.test', password: '' }, ['password']],
])('checking %s', (_, editing, typed, fields) => {
  expect(Object.keys(validate(filled(editing, typed), editing))).toEqual(fields);
});

const OWN = 'http://autre.test';
test.each<[string, Partial<FormValues>[], string]>([
  ['leaves with it for a link', [{ kind: 'link' }], ''],
  ['returns with it', [{ kind: 'link' }, { url: OWN }, { kind: 'account' }], 'Compte de test'],
  ['isn’t that of another account', [{ server: OWN }], ''],
  [
    'makes way for one that the user typed',
    [{ name: 'Salon' }, { kind: 'file' }, { kind: 'account' }],
    'Salon',
  ],
  ['stays while its password is typed', [{ password: 'b' }], 'Compte de test'],
])('the name of the test account %s', (_, steps, name) => {
  const account = { server: 'http://tv.test', username: 'jean', password: 'a' };
  const offered = withDevAccount(initialValues(null), account);
  expect(steps.reduce<FormValues>((values, step) => withChanges(values, step, account), offered).name).toBe(
    name,
  );
});

describe('what is sent', () => {
  test('is trimmed, except the password, and names the source of a failed attempt', () => {
    const typed = {
      server: ' tv.test ',
      username: ' jean ',
      password: ' a ',
      name: ' ',
      epgUrl: ' http://g.test ',
    };
    expect(inputToDraft(filled(null, { kind: 'account', ...typed }), 'src_1')).toStrictEqual({
      type: 'xtream',
      server: 'tv.test',
      username: 'jean',
      password: ' a ',
      epgUrl: 'http://g.test',
      retryOf: 'src_1',
    });
  });

  test.each([LINK, FILE])('leaves the origin and the guide of a renamed $kind alone', (editing) => {
    expect(inputToEdit(filled(editing, { name: ' Chambre ', epgUrl: ' ' }))).toStrictEqual({
      name: 'Chambre',
      origin: { type: 'unchanged' },
    });
  });

  test.each([
    [LINK, 'Salon', 'Salon'],
    [LINK, ' ', 'Playlist'],
    [FILE, '', 'tv.m3u'],
    [ACCOUNT, '', 'Compte'],
  ])('is labelled for the import: %#', (editing, name, label) => {
    expect(importLabel(filled(editing, { name }), editing)).toBe(label);
  });
});

test.each<[FailureKind, SourceKind, string, string]>([
  ['invalid-credentials', 'account', 'password', 'Le serveur n’accepte pas'],
  ['invalid-credentials', 'link', 'url', 'Le serveur n’accepte pas'],
  ['invalid-credentials', 'file', 'general', 'Le serveur n’accepte pas'],
  ['invalid-playlist', 'account', 'server', 'Ce lien ne mène pas'],
  ['invalid-playlist', 'file', 'file', 'Ce fichier ne ressemble pas'],
  ['no-internet', 'link', 'general', 'Vous êtes hors ligne. Le direct'],
  ['epg-unavailable', 'link', 'general', 'actualisé. Les chaînes'],
])('%s of a %s shows at "%s"', (failure, kind, field, words) => {
  expect(errorsFor(failure, kind)).toEqual({ [field]: expect.stringContaining(words) });
});

test.each<[SourceKind, string]>([
  ['link', ''],
  ['account', ' Vérifiez aussi l’adresse, l’identifiant et le mot de passe.'],
])('of a %s that does not answer, the user reads what to check', (kind, advice) => {
  const general = `La source ne répond pas. Le serveur est peut-être momentanément indisponible.${advice}`;
  expect(errorsFor('source-unavailable', kind)).toEqual({ general });
});
