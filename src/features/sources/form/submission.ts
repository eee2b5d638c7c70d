import type { ImportResult, OriginInput, SourceDraft, SourceEdit } from '@/core/import';
import type { FormValues, SourceFormDraft } from './form-values';

export type SourceFormOutcome = {
  result: ImportResult;
  /** A new source brought no entry at all. */
  empty: boolean;
};

/** `retryOf` is the source that an earlier attempt stored before it failed. */
export function inputToDraft(values: FormValues, retryOf: string | null): SourceDraft {
  const origin = originOf(values);
  if (!origin) throw new Error('A new source needs a link, a file or an account');
  const name = values.name.trim();
  return { ...origin, ...(name && { name }), ...guideOf(values), ...(retryOf && { retryOf }) };
}

export function inputToEdit(values: FormValues): SourceEdit {
  return { name: values.name.trim(), origin: originOf(values) ?? { type: 'unchanged' }, ...guideOf(values) };
}

/** The name under which the running import is shown. */
export function importLabel({ kind, name, file }: FormValues, editing: SourceFormDraft | null): string {
  const unnamed = {
    link: 'Playlist',
    file: file?.name ?? editing?.fileName ?? 'Liste M3U',
    account: 'Compte',
  };
  return name.trim() || unnamed[kind];
}

export function outcomeOf(result: ImportResult, editing: SourceFormDraft | null): SourceFormOutcome {
  const { added, updated, unchanged } = result.diff;
  return { result, empty: !editing && added + updated + unchanged === 0 };
}

function originOf({ kind, url, file, server, username, password }: FormValues): OriginInput | null {
  switch (kind) {
    case 'link':
      return url.trim() ? { type: 'm3u-url', url: url.trim() } : null;
    case 'file':
      return file && { type: 'm3u-file', fileName: file.name, read: () => file.stream() };
    case 'account':
      return { type: 'xtream', server: server.trim(), username: username.trim(), password };
  }
}

/** A blank address is never sent: in an edit it would remove the source's guide. */
function guideOf(values: FormValues): { epgUrl?: string } {
  const epgUrl = values.epgUrl.trim();
  return epgUrl ? { epgUrl } : {};
}
