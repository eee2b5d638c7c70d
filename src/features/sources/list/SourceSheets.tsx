/*
 * Holds the sheets that add, edit and remove a source. Adding and editing share one form wrapper,
 * which reports the outcome to the parent and copes with the sheet being closed before the import
 * ends. Editing first reads the stored details by id and converts them into the form's draft.
 * Removing only asks for confirmation and leaves the deletion to the parent.
 */
import { useEffect, useRef } from 'react';
import type { EditableSource } from '@/core/import';
import type { Source, SourceType } from '@/core/store';
import { failureSentence } from '@/features/sources/failure-sentence';
import type { SourceFormDraft, SourceKind } from '@/features/sources/form/form-values';
import { SourceForm, type SourceFormProps } from '@/features/sources/form/SourceForm';
import type { SourceFormOutcome } from '@/features/sources/form/submission';
import { useApp } from '@/state';
import { Button, ErrorNote, quoted, Sheet, T, useAsync, useLastKnown, useToast } from '@/ui';

const FORM_SUB = 'Collez un lien, choisissez un fichier ou connectez un compte. Ivro s’occupe du tri.';
const KINDS: Record<SourceType, SourceKind> = { 'm3u-url': 'link', 'm3u-file': 'file', xtream: 'account' };

type AddSheetProps = { visible: boolean; onClose: () => void; onDone: (outcome: SourceFormOutcome) => void };

export function AddSourceSheet({ visible, onClose, onDone }: AddSheetProps) {
  return (
    <Sheet visible={visible} title="Ajouter une source" sub={FORM_SUB} onClose={onClose}>
      <SheetForm submitLabel="Ajouter" onClose={onClose} onDone={onDone} />
    </Sheet>
  );
}

/** Each is open while it is given a source. */
type SourceSheetProps = { source: Source | null; onClose: () => void; onDone: (source: Source) => void };

export function EditSourceSheet({ source, onClose, onDone }: SourceSheetProps) {
  // Keeps the last source given, so that the sheet still has content to draw once `source` is back
  // to null and `visible` turns false.
  const shown = useLastKnown(source);
  if (!shown) return null;
  // The key remounts the form for another source, so nothing typed for the previous one carries
  // over. `onDone` hands back the source as it was before the edit, so a caller should rely on its
  // id rather than its name.
  return (
    <Sheet visible={source !== null} title="Modifier la source" sub={FORM_SUB} onClose={onClose}>
      <EditForm key={shown.id} sourceId={shown.id} onClose={onClose} onDone={() => onDone(shown)} />
    </Sheet>
  );
}

/**
 * Confirming doesn't call `onClose`; the parent has to clear `source` in `onDone` for the sheet to
 * close.
 */
export function RemoveSourceSheet({ source, onClose, onDone }: SourceSheetProps) {
  const shown = useLastKnown(source);
  if (!shown) return null;
  return (
    <Sheet
      visible={source !== null}
      title={`Supprimer ${quoted(shown.name)} ?`}
      sub="Les chaînes présentes ailleurs restent disponibles. Vos favoris sont conservés."
      onClose={onClose}
      actions={
        <>
          <Button variant="line" label="Annuler" onPress={() => onClose()} />
          <Button variant="light" label="Supprimer" onPress={() => onDone(shown)} />
        </>
      }
    />
  );
}

function EditForm({ sourceId, ...events }: { sourceId: string; onClose: () => void; onDone: () => void }) {
  const { importer } = useApp().services;
  const { data: details, error } = useAsync(() => importer.sourceDraft(sourceId), [importer, sourceId]);

  // The order matters: an error is told first, then null, which means the source no longer exists.
  // Undefined means the details are still being read and falls through to the loading text.
  if (error) return <ErrorNote text="Impossible de lire cette source." />;
  if (details === null) return <ErrorNote text="Cette source n’est plus disponible." />;
  if (details) return <SheetForm submitLabel="Enregistrer" editing={formDraftOf(details)} {...events} />;
  return (
    <T muted aria-label="Chargement">
      Chargement…
    </T>
  );
}

type SheetFormProps = Pick<SourceFormProps, 'submitLabel' | 'editing' | 'onDone'> & { onClose: () => void };

/**
 * An import continues when its sheet is closed. Its result must then still be announced, without touching a
 * sheet opened since.
 */
function SheetForm({ onClose, onDone, ...form }: SheetFormProps) {
  const toast = useToast();
  // A ref rather than state, because the form's callbacks may run after unmounting and must read
  // the current value, not the one captured at render.
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  return (
    <SourceForm
      {...form}
      onCancel={onClose}
      onDone={(outcome) => {
        // `onClose` comes before `onDone`, so the parent sees the sheet close before it announces
        // the outcome. After an unmount only the announcement is left.
        if (isShown.current) onClose();
        onDone(outcome);
      }}
      onFailed={(kind) => {
        // A failure becomes a toast only once the form is gone and has no place left to show it.
        if (!isShown.current) toast(failureSentence(kind), 'error');
      }}
    />
  );
}

/**
 * Renames the id, translates the type into the form's kind, and turns a null server or username
 * into the empty text that a text field needs. Everything else is copied as is.
 */
function formDraftOf({ id, type, server, username, ...source }: EditableSource): SourceFormDraft {
  return { ...source, sourceId: id, kind: KINDS[type], server: server ?? '', username: username ?? '' };
}
