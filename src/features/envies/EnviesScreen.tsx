/*
 * Shows the user's envies, with the means to add, open and remove them and to undo a removal. One
 * loaded list feeds the whole page, split into followed envies and adult ones. The add box, the
 * chips and the sheet all write through the same useEnvies, whose removedLabel drives the undo
 * bar.
 */
import { useState } from 'react';
import { ReadingPage } from '@/features/page';
import { useAdultUnlocked, useScreenData } from '@/state';
import { Chip, ChipWrap, SettingsGroup } from '@/ui';
import { AddEnvie } from './AddEnvie';
import { AdultEnvies } from './AdultEnvies';
import { EnvieSheet } from './EnvieSheet';
import { followedLine, kindLabel } from './envies-copy';
import { UndoBar } from './UndoBar';
import { useEnvies } from './useEnvies';

export function EnviesScreen() {
  const isUnlocked = useAdultUnlocked();
  const { data: loaded = [] } = useScreenData(({ interests }) => interests.list(), [], {
    keepWhenLocked: true,
  });
  // The loaded list can hold adult envies even while locked, so this filter is what hides them.
  // Everything below must start from envies, not from loaded.
  const envies = loaded.filter(({ adult }) => isUnlocked || !adult);
  const { add, remove, setNotify, undo, dismissUndo, removedLabel } = useEnvies();
  // An id rather than the envie itself, so that the sheet shows the envie as the list has it now
  // and not as it was when touched.
  const [openId, setOpenId] = useState<string | null>(null);
  const followed = envies.filter(({ adult }) => !adult);
  // Null once the envie is removed or hidden, which closes the sheet in this same render. The
  // reset below runs while rendering, and doesn't loop because its condition is false as soon as
  // openId is null.
  const open = envies.find(({ id }) => id === openId) ?? null;
  // Otherwise the sheet of an envie that the lock has hidden would come back with the next unlock.
  if (openId !== null && !open) setOpenId(null);

  return (
    <>
      <ReadingPage title="Mes envies" sub={followedLine(followed.length)}>
        <SettingsGroup>
          <AddEnvie onAdd={add} />
        </SettingsGroup>
        {followed.length > 0 && (
          <SettingsGroup
            title="Vos envies"
            hint="Touchez une envie pour régler son alerte au coup d’envoi ; appui long pour la retirer."
          >
            <ChipWrap>
              {followed.map((envie) => (
                <Chip
                  key={envie.id}
                  label={envie.label}
                  note={kindLabel(envie.kind)}
                  icon={envie.notify ? 'bell' : undefined}
                  selected={envie.notify}
                  hint="Appui long pour retirer"
                  onPress={() => setOpenId(envie.id)}
                  onLongPress={() => remove(envie)}
                />
              ))}
            </ChipWrap>
          </SettingsGroup>
        )}
        <AdultEnvies
          unlocked={isUnlocked}
          interests={envies.filter(({ adult }) => adult)}
          onOpen={({ id }) => setOpenId(id)}
          onLongPress={remove}
          onAdd={add}
        />
      </ReadingPage>
      <EnvieSheet interest={open} onClose={() => setOpenId(null)} onNotify={setNotify} onRemove={remove} />
      <UndoBar message={removedLabel} onUndo={undo} onDismiss={dismissUndo} />
    </>
  );
}
