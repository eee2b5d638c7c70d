/*
 * Shows one person's page, keyed by name so another person starts afresh.
 */
import { PersonPage } from '@/features/catalogue';
import { useLinkParams } from '@/state';

export default function PersonPageRoute() {
  const { name = '' } = useLinkParams('name');
  return <PersonPage key={name} name={name} />;
}
