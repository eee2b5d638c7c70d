/*
 * Switches the AI features on or off, takes the service's address and key, and shows the day's
 * usage and a connection test. The stored config decides which rows appear: a preset service
 * replaces the form with a notice, and switching off leaves just the switch. Switching and saving
 * a service both end in `applyToSearch`, so search follows the new settings; saving also sets off
 * a sync.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AiConfig } from '@/core/cloud';
import { AI_DISCLOSURE, connectionLabel, usageSummary } from '@/features/assistant';
import { syncFor, useApp, useFailureReport, useScreenData } from '@/state';
import {
  Button,
  Icon,
  List,
  Row,
  RowBody,
  SettingsGroup,
  SwitchRow,
  space,
  T,
  useBusy,
  useLiveRegion,
  useToast,
} from '@/ui';
import { ServiceForm } from './ServiceForm';

export function AiSettings() {
  const { platform, services, refresh } = useApp();
  const toast = useToast();
  const report = useFailureReport();
  const { data: config } = useScreenData(({ cloudAi }) => cloudAi.config(), [], { keepWhenLocked: true });
  const { data: usage, reload: reloadUsage } = useScreenData(({ cloudAi }) => cloudAi.usage(), [], {
    keepWhenLocked: true,
  });
  // Nothing shows until the config is read. The hooks stay above this line so that their order
  // does not change when it arrives.
  if (!config) return null;
  const { enabled, preset } = config;
  // An address without a key, or a key without an address, still counts as no service.
  const hasService = config.baseUrl !== null && config.hasKey;

  // A failed link is reported and caught here, so indexing and the refresh still happen. Indexing
  // is not awaited, so the refresh does not wait for it.
  async function applyToSearch(): Promise<void> {
    await services.cloudSearch.sync().catch(report('cloud_search_not_linked'));
    void services.cloudSearch.index();
    refresh();
  }

  /** The sync uses the same service. Without it, or with a refused key, it would only try again after up to an hour. */
  function applyService(): Promise<void> {
    // Started without waiting, so saving the service waits for the search link but not for a whole
    // sync.
    void syncFor(platform, services).scheduler.trigger('manual');
    return applyToSearch();
  }

  // If the setting cannot be saved, the rejection reaches the switch's own handler and neither the
  // search link nor the toast follows.
  async function switchTo(isOn: boolean): Promise<void> {
    await services.cloudAi.setEnabled(isOn);
    await applyToSearch();
    if (isOn && !hasService) toast('Renseignez l’adresse et la clé du service pour terminer.');
  }

  return (
    <SettingsGroup title="Intelligence" hint={AI_DISCLOSURE}>
      <List>
        <SwitchRow
          icon="speech"
          title="Recherche et conseils intelligents"
          hint={stateHint(config, hasService)}
          value={enabled}
          onChange={(isOn) => switchTo(isOn).catch(report('setting_not_saved'))}
        />
        {enabled && !preset && <ServiceForm config={config} onSaved={applyService} />}
        {enabled && preset && (
          <Row>
            <Icon name="check" />
            <RowBody
              title="Service préconfiguré"
              hint="Cette version d’Ivro porte déjà l’adresse et la clé du service."
            />
          </Row>
        )}
        {enabled && (
          <Row>
            <Icon name="clock" />
            <RowBody title="Aujourd’hui" hint={usage ? usageSummary(usage) : 'Calcul en cours…'} />
          </Row>
        )}
        {enabled && <ConnectionCheck onEnded={reloadUsage} />}
      </List>
    </SettingsGroup>
  );
}

function ConnectionCheck({ onEnded }: { onEnded: () => void }) {
  const { cloudAi } = useApp().services;
  const report = useFailureReport();
  const { isBusy, run } = useBusy();
  const [outcome, setOutcome] = useState<string | null>(null);
  const live = useLiveRegion(outcome);

  // The old outcome is cleared first, so it cannot pass for the result of the running test. If the
  // test throws, none is shown and the usage is not read again.
  async function check(): Promise<void> {
    setOutcome(null);
    setOutcome(connectionLabel(await cloudAi.testConnection()));
    onEnded();
  }

  return (
    <View style={styles.check}>
      <Button
        small
        variant="line"
        label={isBusy ? 'Test en cours…' : 'Tester la connexion'}
        disabled={isBusy}
        onPress={() => run(check).catch(report('connection_not_tested'))}
      />
      {outcome && (
        <T variant="meta" aria-live={live}>
          {outcome}
        </T>
      )}
    </View>
  );
}

/**
 * Off wins over a complete service: the hint then says that nothing is sent, even with an address
 * and key stored.
 */
function stateHint({ enabled }: AiConfig, hasService: boolean): string {
  if (!enabled) return 'Désactivé : aucune donnée n’est envoyée';
  return hasService
    ? 'Actif : « Que regarder ? », recherche par le sens, accroches sur les affiches'
    : 'En attente de l’adresse et de la clé du service';
}

const styles = StyleSheet.create({
  check: { alignItems: 'flex-start', gap: space.s3, padding: space.s4 },
});
