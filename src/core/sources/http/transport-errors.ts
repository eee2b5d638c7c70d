import { IvroError } from '@/core/base';

export interface Connectivity {
  isOnline(): Promise<boolean>;
}

export type RequestContext = 'playlist' | 'xtream' | 'epg';

/** The failure of a request that got no response, or whose response broke off. */
export async function classifyTransportError(
  error: unknown,
  connectivity?: Connectivity | null,
): Promise<IvroError> {
  if (error instanceof IvroError) return error;
  const isOnline = (await connectivity?.isOnline().catch(() => true)) ?? true;
  return isOnline
    ? new IvroError('source-unavailable', 'Source unreachable', error)
    : new IvroError('no-internet', 'Device offline', error);
}

export function statusToError(status: number, context: RequestContext): IvroError {
  if (context === 'epg') return new IvroError('epg-unavailable', `EPG status ${status}`);
  if (status === 401 || status === 403) {
    return new IvroError('invalid-credentials', `Rejected with status ${status}`);
  }
  return new IvroError('source-unavailable', `Source status ${status}`);
}
