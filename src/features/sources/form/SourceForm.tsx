import { StyleSheet, View } from 'react-native';
import { Button, ErrorNote, Field, TEXT_BUTTON_INSET, Tile, useScreenLayout } from '@/ui';
import { SOURCE_KINDS, type SourceFormDraft, type SourceKind } from './form-values';
import { OriginFields } from './OriginFields';
import { type SourceFormEvents, useSourceForm } from './useSourceForm';

export type SourceFormProps = SourceFormEvents & {
  submitLabel: string;
  onCancel?: () => void;
  cancelLabel?: string;
  /** Only read at mount, as the fields' initial values: mount one form per source. */
  editing?: SourceFormDraft | null;
};

export function SourceForm({
  submitLabel,
  onCancel,
  cancelLabel = 'Annuler',
  editing = null,
  ...events
}: SourceFormProps) {
  const form = useSourceForm(editing, events);
  const { values, errors, isBusy, showsOptions } = form;
  const busyLabel = editing ? 'Enregistrement…' : 'Ajout en cours…';

  return (
    <View>
      <KindTiles kind={values.kind} onChoose={form.chooseKind} />
      <Field
        label="Nom (facultatif)"
        placeholder="Ex. Abonnement salon"
        autoCapitalize="sentences"
        value={values.name}
        onChangeText={(name) => form.change({ name })}
      />
      <OriginFields form={form} editing={editing} />
      <Button
        variant="text"
        label={showsOptions ? 'Masquer les options avancées' : 'Options avancées'}
        aria-expanded={showsOptions}
        hitSlop={8}
        style={styles.optionsSwitch}
        onPress={form.toggleOptions}
      />
      {showsOptions && (
        <Field
          label="Guide TV (XMLTV)"
          placeholder="Détecté automatiquement si fourni par la source"
          inputMode="url"
          value={values.epgUrl}
          error={errors.epg}
          onChangeText={(epgUrl) => form.change({ epgUrl })}
        />
      )}
      <ErrorNote text={errors.general} />
      <View style={styles.actions}>
        {onCancel && (
          <Button variant="line" label={cancelLabel} disabled={isBusy} onPress={() => onCancel()} />
        )}
        <Button label={isBusy ? busyLabel : submitLabel} disabled={isBusy} onPress={form.submit} />
      </View>
    </View>
  );
}

function KindTiles({ kind, onChoose }: { kind: SourceKind; onChoose: (kind: SourceKind) => void }) {
  const { compact } = useScreenLayout();
  return (
    <View role="radiogroup" style={[styles.kinds, !compact && styles.kindsInLine]}>
      {SOURCE_KINDS.map(({ id, ...face }) => (
        <View key={id} style={!compact && styles.equalShare}>
          <Tile {...face} selected={id === kind} onPress={() => onChoose(id)} />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  kinds: { gap: 8, marginBottom: 18 },
  kindsInLine: { flexDirection: 'row' },
  equalShare: { flex: 1 },
  optionsSwitch: { alignSelf: 'flex-start', marginLeft: -TEXT_BUTTON_INSET, marginBottom: 10 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 10, marginTop: 4 },
});
