import { router } from 'expo-router';

export function openPerson(name: string): void {
  router.push({ pathname: '/person/[name]', params: { name } });
}
