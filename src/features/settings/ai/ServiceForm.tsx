/*
 * Takes the address and key of the AI service and stores them through `cloudAi`. A refused pair
 * shows an error and keeps what was typed; an accepted one resets the form, then calls `onSaved`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AiConfig } from '@/core/cloud';
import { useApp, useFailureReport } from '@/state';
import { Button, Field, space, useToast } from '@/ui';

/** The stored key never comes back into its field. */
export function ServiceForm({ config, onSaved }: { config: AiConfig; onSaved: () => Promise<void> }) {
  const { cloudAi } = useApp().services;
  const toast = useToast();
  const report = useFailureReport();
  // Null means untouched, so the field follows the stored address. Once cleared by hand it holds
  // an empty string, which `??` keeps, so the stored address does not spring back.
  const [typedAddress, setTypedAddress] = useState<string | null>(null);
  const [key, setKey] = useState('');
  const [error, setError] = useState<string | null>(null);
  const address = typedAddress ?? config.baseUrl ?? '';

  async function save(): Promise<void> {
    if (!(await cloudAi.setEndpoint(address, key)))
      return setError('Adresse ou clé invalide : l’adresse doit commencer par https://.');
    // Read back from the config, so the field shows the address as stored. The button needs both
    // fields filled, so changing the address means entering the key again.
    setTypedAddress((await cloudAi.config()).baseUrl);
    setError(null);
    setKey('');
    toast('Service enregistré');
    await onSaved();
  }

  return (
    <View style={styles.form}>
      <Field
        label="Adresse du service"
        placeholder="https://ivro.votre-compte.workers.dev"
        inputMode="url"
        value={address}
        onChangeText={setTypedAddress}
      />
      <Field
        secureTextEntry
        autoComplete="current-password"
        label="Clé d’accès"
        placeholder={config.hasKey ? '•••••••• (déjà enregistrée)' : 'Collez la clé'}
        error={error}
        value={key}
        onChangeText={setKey}
      />
      <Button
        small
        variant="line"
        label="Enregistrer"
        disabled={!address.trim() || !key.trim()}
        style={styles.save}
        onPress={() =>
          save().catch(report('cloud_service_not_saved', 'Le service n’a pas pu être enregistré.'))
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { padding: space.s4 },
  save: { alignSelf: 'flex-end' },
});
