import { StyleSheet } from 'react-native';
import { Button, IvroWave, useScreenLayout } from '@/ui';
import { StepHead } from './StepHead';

export function WelcomeStep({ onBegin }: { onBegin: () => void }) {
  const { compact } = useScreenLayout();
  return (
    <>
      <IvroWave size={compact ? 220 : 280} />
      <StepHead
        step={0}
        title="Toute votre télé. Sans le désordre."
        lead="Ivro réunit vos sources, range les chaînes et ne garde que ce qui vous parle."
      />
      <Button
        variant="light"
        label="Commencer"
        style={compact ? styles.across : styles.centred}
        onPress={onBegin}
      />
    </>
  );
}

const styles = StyleSheet.create({
  across: { alignSelf: 'stretch', height: 54, marginTop: 22 },
  centred: { alignSelf: 'center', minWidth: 220, height: 52 },
});
