import { fetch } from 'expo/fetch';
import type { HostNetwork } from './host-network.types';

export function hostNetwork(): HostNetwork {
  return { fetch, corsRestricted: false };
}
