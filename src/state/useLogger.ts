import { type Logger, silentLogger } from '@/core/base';
import { useApp } from './app-context';

/** For the failures that the user needn't see. */
export function useLogger(): Logger {
  return useApp().platform.adapters.logger ?? silentLogger;
}
