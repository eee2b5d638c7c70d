import { StyleSheet, View } from 'react-native';
import { AlertText, Button, Field } from '@/ui';
import { EXAMPLE_SERVER, type SourceFormDraft } from './form-values';
import type { SourceFormState } from './useSourceForm';
import { canKeepOrigin, canKeepPassword } from './validate';

type OriginFieldsProps = { form: SourceFormState; editing: SourceFormDraft | null };

/** The fields that say where a source of the chosen kind comes from. */
export function OriginFields(props: OriginFieldsProps) {
  switch (props.form.values.kind) {
    case 'link':
      return <LinkField {...props} />;
    case 'file':
      return <FileField {...props} />;
    case 'account':
      return <AccountFields {...props} />;
  }
}

function LinkField({ form, editing }: OriginFieldsProps) {
  return (
    <Field
      label="Adresse de la playlist"
      placeholder={
        canKeepOrigin('link', editing)
          ? 'Laisser vide pour conserver l’adresse actuelle'
          : 'https://… .m3u ou .m3u8'
      }
      inputMode="url"
      value={form.values.url}
      error={form.errors.url}
      onChangeText={(url) => form.change({ url })}
      onSubmitEditing={form.submit}
    />
  );
}

function FileField({ form, editing }: OriginFieldsProps) {
  return (
    <View style={styles.file}>
      <Button
        variant="line"
        icon="file"
        label={form.values.file?.name ?? editing?.fileName ?? 'Choisir un fichier .m3u / .m3u8'}
        disabled={form.isBusy}
        onPress={form.pickFile}
      />
      {form.errors.file ? <AlertText variant="meta" text={form.errors.file} /> : null}
    </View>
  );
}

function AccountFields({ form, editing }: OriginFieldsProps) {
  const { values, errors, change, submit } = form;
  return (
    <>
      <Field
        label="Serveur"
        placeholder={EXAMPLE_SERVER}
        inputMode="url"
        enterKeyHint="done"
        value={values.server}
        error={errors.server}
        onChangeText={(server) => change({ server })}
      />
      <Field
        label="Identifiant"
        autoComplete="username"
        enterKeyHint="done"
        value={values.username}
        error={errors.username}
        onChangeText={(username) => change({ username })}
      />
      <Field
        label="Mot de passe"
        placeholder={canKeepPassword(values.server, editing) ? 'Laisser vide pour conserver' : undefined}
        hint="Conservé dans le trousseau de l’appareil, jamais en clair."
        secureTextEntry
        autoComplete="current-password"
        enterKeyHint="go"
        value={values.password}
        error={errors.password}
        onChangeText={(password) => change({ password })}
        onSubmitEditing={submit}
      />
    </>
  );
}

const styles = StyleSheet.create({
  file: { gap: 6, marginTop: 4, marginBottom: 14 },
});
