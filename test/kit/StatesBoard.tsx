/*
 * Shows what the interface looks like when content is absent, loading or failing, along with logos
 * and glass materials. The whole board is fixed markup without state or handlers, so its buttons
 * do nothing here. Its values are picked to cover ordinary and awkward input side by side.
 */
import { StyleSheet, View } from 'react-native';
import {
  Button,
  ChannelCardSkeleton,
  ChannelLogo,
  GlassSurface,
  PageHead,
  Progress,
  Screen,
  StateBlock,
  semantic,
  shape,
  stage,
  T,
} from '@/ui';
import { Specimen, Wrap } from './Specimen';

/**
 * Each name serves as key, material and visible label; the const assertion keeps the literal types
 * that a plain string array would lose.
 */
const MATERIALS = ['thin', 'regular', 'thick'] as const;

/**
 * The three progress values cover a fraction with many decimals, one beyond 1, and NaN for an
 * unknown amount. The logos get a null address, so they have just the name to work with, from one
 * short word to a long phrase.
 */
export function StatesBoard() {
  return (
    <Screen>
      <PageHead title="États" sub="Quand il n’y a rien, ou pas encore" />
      <StateBlock
        icon="src"
        title="Aucune source"
        emoji="📡"
        text="Ajoutez une playlist ou un compte : vos chaînes, films et séries arrivent ici."
        actions={<Button label="Ajouter une source" icon="plus" />}
      />
      <Specimen title="Chargement">
        <ChannelCardSkeleton />
        <Progress label="Import" value={0.3754} />
        <Progress label="Terminé" value={1.5} fill={semantic.ok} />
        <Progress label="Inconnu" value={Number.NaN} />
      </Specimen>
      <Specimen title="Logos et verre">
        <Wrap>
          {['Cap', 'Rivage', 'Ciné Nord', 'Horizon Sport', 'Télévision des Outre-mers'].map((name) => (
            <ChannelLogo key={name} name={name} logoUrl={null} width={56} height={42} base={16} />
          ))}
        </Wrap>
        <Wrap>
          {MATERIALS.map((material) => (
            <GlassSurface key={material} material={material} elevation="card" style={styles.pane}>
              <T variant="mono">{material}</T>
            </GlassSurface>
          ))}
        </Wrap>
      </Specimen>
      <StateBlock
        icon="alert"
        title="Source injoignable"
        text="Son serveur ne répond pas."
        actions={<Button label="Réessayer" icon="refresh" variant="line" />}
      />
      <View style={styles.stage}>
        <StateBlock
          onStage
          icon="wifioff"
          title="Pas de connexion"
          text="La lecture reprendra dès que le réseau reviendra."
          actions={
            <>
              <Button label="Réessayer" variant="light" onStage />
              <Button label="Fermer" variant="ghost" onStage />
            </>
          }
        />
      </View>
    </Screen>
  );
}

/**
 * With flex 1 the three glass panes share their row equally, whatever the length of their labels.
 * The stage background sits behind the last block, which is drawn with onStage.
 */
const styles = StyleSheet.create({
  pane: { flex: 1, alignItems: 'center', paddingVertical: 28, borderRadius: shape.card },
  stage: { backgroundColor: stage.bg },
});
