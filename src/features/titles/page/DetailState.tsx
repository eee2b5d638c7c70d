/*
 * Fills a title's page when it has nothing to show, with one of three states: a failure, a wait,
 * or a title that is gone. The states are tested in that order, so a failure wins over a load
 * still running. Each state keeps a button back to the parent tab, and only the failure offers a
 * retry.
 */
import { router } from 'expo-router';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { PageFrame } from '@/features/page';
import type { Tab } from '@/state';
import { Button, type ButtonVariant, colors, StateBlock } from '@/ui';

type DetailStateProps = { loading: boolean; failed: boolean; onRetry: () => void; back: Tab };

/** What a title's page shows while it has no title to show. */
export function DetailState(props: DetailStateProps) {
  return (
    <PageFrame>
      <Standing {...props} />
    </PageFrame>
  );
}

function Standing({ loading, failed, onRetry, back }: DetailStateProps) {
  // Replaces the route instead of popping it, so it leads to `back` whatever page came before.
  const backButton = (variant: ButtonVariant) => (
    <Button variant={variant} label="Retour" onPress={() => router.replace(back)} />
  );
  if (failed) {
    return (
      <StateBlock
        icon="alert"
        title="Cette fiche n’a pas pu se charger"
        text="Vérifiez votre connexion, puis réessayez."
        actions={
          <>
            <Button label="Réessayer" onPress={onRetry} />
            {backButton('line')}
          </>
        }
      />
    );
  }
  if (loading) {
    return (
      <View style={styles.loading}>
        <ActivityIndicator aria-label="Chargement" size="large" color={colors.muted} />
        {backButton('text')}
      </View>
    );
  }
  // Only reached when nothing failed and nothing is loading.
  return (
    <StateBlock
      icon="empty"
      title="Ce contenu n’est plus disponible"
      text="Il a été retiré de vos sources. Votre progression est conservée s’il revient."
      actions={backButton('line')}
    />
  );
}

const styles = StyleSheet.create({
  loading: { alignItems: 'center', gap: 16 },
});
