/*
 * Opens three sheets from two buttons: a rename form, a confirmation reached from that form, and a
 * long list. The typed name is shared, so the confirmation and the toast quote what the field
 * holds at that moment.
 */
import { useState } from 'react';
import { Button, Field, List, quoted, Row, RowBody, Sheet, useToast } from '@/ui';
import { Specimen, Wrap } from './Specimen';
import { samples } from './samples';

export function SheetSpecimen() {
  const toast = useToast();
  // One value for two sheets, so the rename form and the long list cannot be open together.
  const [open, setOpen] = useState<'rename' | 'long' | null>(null);
  // Kept apart from open because the confirmation appears while the rename sheet is still visible;
  // closing it leaves that sheet as it was.
  const [isConfirming, setConfirming] = useState(false);
  // Changes on each edit, with digits removed first: "Salon 2" is stored as "Salon " with its
  // trailing space. Closing the sheet does not restore the earlier name.
  const [name, setName] = useState('Salon');
  const close = () => setOpen(null);

  return (
    <Specimen title="Feuilles">
      <Wrap>
        <Button label="Renommer" variant="ghost" onPress={() => setOpen('rename')} />
        <Button label="Longue liste" variant="ghost" onPress={() => setOpen('long')} />
      </Wrap>
      <Sheet
        visible={isConfirming}
        title="Retirer la source ?"
        sub={`Les chaînes de ${quoted(name)} disparaîtront.`}
        onClose={() => setConfirming(false)}
        actions={<Button label="Garder" onPress={() => setConfirming(false)} />}
      />
      <Sheet
        visible={open === 'rename'}
        title="Renommer la source"
        sub="Ce nom n’apparaît que chez vous."
        onClose={close}
        actions={
          <>
            <Button label="Retirer" variant="line" onPress={() => setConfirming(true)} />
            <Button label="Enregistrer" onPress={() => toast(`${quoted(name)} enregistrée`)} />
          </>
        }
      >
        <Field
          label="Nom"
          value={name}
          onChangeText={(text) => setName(text.replace(/\d/g, ''))}
          hint="Sans chiffres."
        />
      </Sheet>
      <Sheet visible={open === 'long'} title="Épisodes" onClose={close}>
        <List>
          {samples(30).map(({ id, title }) => (
            <Row key={id} label={`Épisode ${id}`} onPress={close}>
              <RowBody title={title} hint="52 min" />
            </Row>
          ))}
        </List>
      </Sheet>
    </Specimen>
  );
}
