import { ScrollView, StyleSheet } from 'react-native';
import { type FailureKind, failureCopy } from '@/core/base';
import { Button, StateBlock } from '@/ui';

type BootFailureProps = { kind: FailureKind; detail: string; onRetry: () => void };

/** It scrolls, or a long detail on a phone held sideways would push the button out of reach. */
export function BootFailure({ kind, detail, onRetry }: BootFailureProps) {
  const { title, body, action } = failureCopy(kind);
  return (
    <ScrollView contentContainerStyle={styles.centred}>
      <StateBlock
        icon="alert"
        title={title}
        text={`${body}\n\nDétail technique : ${detail}`}
        actions={<Button label={action} onPress={onRetry} />}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  centred: { flexGrow: 1, justifyContent: 'center' },
});
