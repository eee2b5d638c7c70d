/*
 * Opens a person's page, with the name itself as the route parameter.
 */
import { router } from 'expo-router';

export function openPerson(name: string): void {
  router.navigate({ pathname: '/person/[name]', params: { name } });
}
