import { ScrollView, StyleSheet } from 'react-native';
import { failureCopy } from '@/core/base';
import { Button, StateBlock } from '@/ui';
import type { BootFailureKind } from './boot';

type BootFailureProps = { kind: BootFailureKind; detail: string; onRetry: () => void };

const OPEN_ELSEWHERE = {
  title: 'Ivro est ouvert dans un autre onglet',
  body: 'Continuez dans cet autre onglet, ou fermez-le puis réessayez ici.',
  action: 'Réessayer',
};

/** It scrolls, or a long detail on a phone held sideways would push the button out of reach. */
export function BootFailure({ kind, detail, onRetry }: BootFailureProps) {
  const isOpenElsewhere = kind === 'open-elsewhere';
  const { title, body, action } = isOpenElsewhere ? OPEN_ELSEWHERE : failureCopy(kind);
  return (
    <ScrollView contentContainerStyle={styles.centred}>
      <StateBlock
        icon="alert"
        title={title}
        text={isOpenElsewhere ? body : `${body}\n\nDétail technique : ${detail}`}
        actions={<Button label={action} onPress={onRetry} />}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  centred: { flexGrow: 1, justifyContent: 'center' },
});
