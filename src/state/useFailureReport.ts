import { useToast } from '@/ui';
import { useLogger } from './useLogger';

/** Makes the handler of a rejection. It logs `event`, and tells the user when there is a `message`. */
export function useFailureReport(): (event: string, message?: string) => (error: unknown) => void {
  const logger = useLogger();
  const toast = useToast();
  return (event, message) => (error) => {
    logger.warn(event, { error });
    if (message) toast(message, 'error');
  };
}
