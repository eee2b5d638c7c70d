/*
 * Lays the whole onboarding over the app and shows the page that matches the current step. The
 * state lives in useOnboarding: pages report what happened through send or its other callbacks,
 * and the new step comes back through flow. The chosen languages are shared by the language page
 * and the import page, which uses them in its texts.
 */
import { StyleSheet, View } from 'react-native';
import { EmptyPlaylist, SourceForm } from '@/features/sources';
import { AmbientBackdrop, colors, z } from '@/ui';
import { ImportStep } from './ImportStep';
import { LanguagesStep } from './LanguagesStep';
import { StepHead } from './StepHead';
import { StepPage } from './StepPage';
import { StepScroll } from './StepScroll';
import { useOnboarding } from './useOnboarding';
import { WelcomeStep } from './WelcomeStep';

export function Onboarding() {
  const { flow, hasSaveFailed, send, back, languages, toggle, saveLanguages, showOutcome, finish } =
    useOnboarding();
  // Decides which page is shown. The outcome is read from flow itself, and only at "ready"; at
  // "importing" the import page gets null and shows progress.
  const { step } = flow;

  // The source page stays mounted when hidden, because its form reports the start of an import and
  // later its end or failure, and keeps what was typed. "importing" and "ready" share one page, so
  // ImportStep is not replaced between them and its last known activity carries over.
  return (
    <View style={styles.overlay}>
      <AmbientBackdrop />
      <StepScroll step={step}>
        <StepPage isShown={step === 'welcome'} welcome>
          <WelcomeStep onBegin={() => send({ type: 'begin' })} />
        </StepPage>
        <StepPage isShown={step === 'languages'}>
          <LanguagesStep
            chosen={languages}
            hasSaveFailed={hasSaveFailed}
            onToggle={toggle}
            onBack={back}
            onContinue={saveLanguages}
          />
        </StepPage>
        <StepPage isShown={step === 'source'} staysMounted>
          <StepHead
            step={2}
            title="Ajoutez votre première source."
            breakBefore="première"
            lead="Une playlist ou un compte fournisseur suffit. Le guide TV est détecté tout seul."
          />
          <SourceForm
            submitLabel="Ajouter la source"
            cancelLabel="Retour"
            onCancel={back}
            onStart={() => send({ type: 'import-started' })}
            onDone={showOutcome}
            onFailed={() => send({ type: 'import-failed' })}
          />
        </StepPage>
        <StepPage isShown={step === 'importing' || step === 'ready'}>
          <ImportStep
            result={flow.step === 'ready' ? flow.result : null}
            languages={languages}
            hasSaveFailed={hasSaveFailed}
            onFinish={finish}
          />
        </StepPage>
        <StepPage isShown={step === 'empty'}>
          <EmptyPlaylist onEdit={back} />
        </StepPage>
      </StepScroll>
    </View>
  );
}

/**
 * Fills the parent with an opaque-coloured layer, and z.onboarding sets its place in the stacking
 * order.
 */
const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, zIndex: z.onboarding, backgroundColor: colors.bg },
});
