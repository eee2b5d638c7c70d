import type { CameraPermission } from '@/platform';

export const CAMERA_EXPLANATION =
  'Ivro utilise l’appareil photo seulement pour lire le QR code affiché sur votre autre appareil ; aucune image n’est gardée.';

export type ScanStep = 'unavailable' | 'explain' | 'asking' | 'scanning' | 'manual';

type ScanFacts = {
  hasCamera: boolean;
  /** Null while the permission is unknown. */
  permission: CameraPermission | null;
  /** The user has pressed the button that asks for the camera. */
  asked: boolean;
};

export function scanStep({ hasCamera, permission, asked }: ScanFacts): ScanStep {
  if (!hasCamera) return 'unavailable';
  if (permission?.granted) return 'scanning';
  if (permission && (asked || !permission.canAskAgain)) return 'manual';
  return asked ? 'asking' : 'explain';
}
