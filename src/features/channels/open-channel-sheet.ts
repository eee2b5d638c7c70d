/*
 * Opens a channel's page by its id through the router.
 */
import { router } from 'expo-router';

export function openChannelSheet(id: string): void {
  router.navigate({ pathname: '/channel/[id]', params: { id } });
}
