import type { DevAccount, PlaylistFile } from '@/platform';
import type { IconName } from '@/ui';

export type SourceKind = 'link' | 'file' | 'account';

export const SOURCE_KINDS: readonly { id: SourceKind; title: string; sub: string; icon: IconName }[] = [
  { id: 'link', title: 'Lien', sub: 'Playlist M3U en ligne', icon: 'link' },
  { id: 'file', title: 'Fichier', sub: 'Sur cet appareil', icon: 'file' },
  { id: 'account', title: 'Compte', sub: 'Serveur + identifiants', icon: 'user' },
];

export const EXAMPLE_SERVER = 'http://exemple.com:8080';
const DEV_ACCOUNT_NAME = 'Compte de test';

/** The source being edited. It never carries the password or the playlist link. */
export type SourceFormDraft = {
  sourceId: string;
  kind: SourceKind;
  name: string;
  server: string;
  username: string;
  fileName: string | null;
  /** Nothing can be kept: the whole account has to be typed again. */
  isLocked?: boolean;
};

export type FormValues = {
  kind: SourceKind;
  name: string;
  url: string;
  server: string;
  username: string;
  password: string;
  epgUrl: string;
  file: PlaylistFile | null;
};

export type FormErrors = Partial<
  Record<'url' | 'file' | 'server' | 'username' | 'password' | 'epg' | 'general', string>
>;

export function initialValues(editing: SourceFormDraft | null): FormValues {
  return {
    kind: editing?.kind ?? 'link',
    name: editing?.name ?? '',
    url: '',
    server: editing?.server ?? '',
    username: editing?.username ?? '',
    password: '',
    epgUrl: '',
    file: null,
  };
}

/** What was typed in the meantime stays. */
export function withDevAccount(values: FormValues, account: DevAccount): FormValues {
  return {
    ...values,
    kind: 'account',
    name: values.name || DEV_ACCOUNT_NAME,
    server: values.server || account.server,
    username: values.username || account.username,
    password: values.password || account.password,
  };
}

/** The test account's name leaves the form with that account, and returns with it. */
export function withChanges(
  values: FormValues,
  changes: Partial<FormValues>,
  account: DevAccount | null,
): FormValues {
  const changed = { ...values, ...changes };
  const isDevAccount = ({ kind, server }: FormValues) => kind === 'account' && server === account?.server;
  if (isDevAccount(values) === isDevAccount(changed)) return changed;
  const [former, name] = isDevAccount(changed) ? ['', DEV_ACCOUNT_NAME] : [DEV_ACCOUNT_NAME, ''];
  return changed.name === former ? { ...changed, name } : changed;
}
