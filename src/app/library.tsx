/*
 * Shows the library on the link's `tab`, and writes a newly chosen tab back into the route.
 */
import { router } from 'expo-router';
import { Library } from '@/features/library';
import { useLinkParams } from '@/state';

export default function LibraryRoute() {
  const { tab } = useLinkParams('tab');
  return <Library asked={tab} onTabChosen={(chosen) => router.setParams({ tab: chosen })} />;
}
