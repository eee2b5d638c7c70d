import type { AlertTarget } from '@/core/device';
import { useApp } from '@/state/app-context';
import { navigate } from '@/state/navigation/routes';
import { useLogger } from '@/state/useLogger';
import { openAlert } from './open-alert';

/** Opens a target as a tap on its notification would. */
export function useOpenAlert(): (target: AlertTarget) => void {
  const { services, playChannel } = useApp();
  const logger = useLogger();
  return (target) => void openAlert(target, { services, play: playChannel, navigate, logger });
}
