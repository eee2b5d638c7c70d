import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type CameraPermission, qrCamera } from '@/platform';
import { useLogger } from '@/state';
import { Button, radius, space, stage, T, useAsync } from '@/ui';
import { scanStep } from './scan-step';

const REFUSED = { granted: false, canAskAgain: false };

export const hasCameraScanner = qrCamera.isSupported;

type QrScannerProps = {
  /** Why the camera is needed, said before the system asks. */
  explanation: string;
  /** What a screen reader says of the live picture. */
  label: string;
  height?: number;
  /** The code in a scanned text; null for any other QR code, which is ignored. */
  parse(text: string): string | null;
  /** Called for the first code only. */
  onCode(code: string): void;
  onManual(): void;
};

export function QrScanner({ explanation, label, height = 240, parse, onCode, onManual }: QrScannerProps) {
  const { step, ask } = useCameraAccess();
  const isHanded = useRef(false);

  function read(text: string): void {
    const code = isHanded.current ? null : parse(text);
    if (!code) return;
    isHanded.current = true;
    onCode(code);
  }

  return (
    <View style={styles.scanner}>
      {step === 'scanning' && (
        <View accessible role="img" aria-label={label} style={[styles.frame, { height }]}>
          <qrCamera.View style={StyleSheet.absoluteFill} onRead={read} />
        </View>
      )}
      {step === 'explain' && (
        <>
          <T muted>{explanation}</T>
          <Button label="Autoriser l’appareil photo" onPress={ask} />
        </>
      )}
      {step === 'asking' && <T muted>Autorisation en cours…</T>}
      {(step === 'manual' || step === 'unavailable') && <T muted>L’appareil photo n’est pas autorisé.</T>}
      {/* Offered at every step: a code that was read out over the phone has nothing to scan. */}
      <Button variant="line" label="Saisir le code à la main" onPress={onManual} />
    </View>
  );
}

function useCameraAccess() {
  const logger = useLogger();
  const { data: before = null } = useAsync(qrCamera.permission, []);
  const [question, setQuestion] = useState<{ answer: CameraPermission | null } | null>(null);

  function ask(): void {
    setQuestion({ answer: null });
    qrCamera.request().then(
      (answer) => setQuestion({ answer }),
      (error: unknown) => {
        logger.warn('camera_not_asked', { error });
        setQuestion({ answer: REFUSED });
      },
    );
  }

  const permission = question ? question.answer : before;
  return { step: scanStep({ hasCamera: hasCameraScanner, permission, asked: question !== null }), ask };
}

const styles = StyleSheet.create({
  scanner: { gap: space.s3, marginBottom: space.s4 },
  frame: { overflow: 'hidden', borderRadius: radius.lg, backgroundColor: stage.bg },
});
