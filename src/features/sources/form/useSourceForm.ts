import { useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { type FailureKind, toFailureKind } from '@/core/base';
import { type ImportResult, storedSourceIdOf } from '@/core/import';
import type { DevAccount } from '@/platform';
import { useApp } from '@/state';
import { useBusy } from '@/ui';
import { errorsFor } from './errors-for';
import {
  type FormErrors,
  type FormValues,
  initialValues,
  type SourceFormDraft,
  type SourceKind,
  withChanges,
  withDevAccount,
} from './form-values';
import { importLabel, inputToDraft, inputToEdit, outcomeOf, type SourceFormOutcome } from './submission';
import { validate } from './validate';

export type SourceFormEvents = {
  /** A valid submission starts, before the import. */
  onStart?: () => void;
  onDone: (outcome: SourceFormOutcome) => void;
  onFailed?: (kind: FailureKind) => void;
};

export type SourceFormState = ReturnType<typeof useSourceForm>;

export function useSourceForm(editing: SourceFormDraft | null, events: SourceFormEvents) {
  const { platform, addSource, updateSource } = useApp();
  const [values, setValues] = useState(() => initialValues(editing));
  const [errors, setErrors] = useState<FormErrors>({});
  const [showsOptions, setShowsOptions] = useState(false);
  const { isBusy, run } = useBusy();
  const failedSourceId = useRef<string | null>(null);

  const devAccount = useRef<DevAccount | null>(null);
  const isNew = editing === null;
  useEffect(() => {
    if (!isNew) return;
    void platform.devAccount?.().then((account) => {
      devAccount.current = account;
      if (account) setValues((current) => withDevAccount(current, account));
    });
  }, [platform, isNew]);

  const { file } = values;
  const sentFile = useRef<FormValues['file']>(null);
  useEffect(
    () => () => {
      // An import goes on when its form is closed, and may not have opened the file yet.
      if (file !== sentFile.current) file?.discard();
    },
    [file],
  );

  function change(changes: Partial<FormValues>): void {
    setValues((current) => withChanges(current, changes, devAccount.current));
  }

  function chooseKind(kind: SourceKind): void {
    change({ kind });
    setErrors({});
  }

  async function pickFile(): Promise<void> {
    // A picker that fails leaves the form as it was, like one that is cancelled.
    const picked = await platform.pickPlaylistFile().catch(() => null);
    if (!picked) return;
    change({ file: picked });
    setErrors({});
  }

  function startImport(sent: FormValues): Promise<ImportResult> {
    const label = importLabel(sent, editing);
    return editing
      ? updateSource(editing.sourceId, inputToEdit(sent), label)
      : addSource(inputToDraft(sent, failedSourceId.current), label);
  }

  /** Nobody sees a space that was pasted along with a password. It goes out first all the same: some do have one. */
  async function retryTrimmed(error: unknown): Promise<ImportResult> {
    const password = values.password.trim();
    const isRefused = values.kind === 'account' && toFailureKind(error) === 'invalid-credentials';
    if (!isRefused || !password || password === values.password) throw error;
    return startImport({ ...values, password });
  }

  function succeed(result: ImportResult): void {
    failedSourceId.current = null;
    change({ password: '' });
    events.onDone(outcomeOf(result, editing));
  }

  function fail(error: unknown): void {
    failedSourceId.current = storedSourceIdOf(error) ?? failedSourceId.current;
    const kind = toFailureKind(error);
    setErrors(errorsFor(kind, values.kind));
    events.onFailed?.(kind);
  }

  async function submit(): Promise<void> {
    if (isBusy) return;
    const found = validate(values, editing);
    setErrors(found);
    // With the options collapsed, the validation error would be hidden.
    if (found.epg) setShowsOptions(true);
    if (Object.keys(found).length === 0) await run(send);
  }

  async function send(): Promise<void> {
    sentFile.current = values.kind === 'file' ? file : null;
    Keyboard.dismiss();
    try {
      events.onStart?.();
      await startImport(values).catch(retryTrimmed).then(succeed, fail);
    } finally {
      // The copy of a picked file is deleted once read: another attempt needs it picked again.
      if (sentFile.current) change({ file: null });
      sentFile.current?.discard();
    }
  }

  const toggleOptions = () => setShowsOptions((shows) => !shows);

  return { values, errors, isBusy, showsOptions, change, chooseKind, toggleOptions, pickFile, submit };
}
