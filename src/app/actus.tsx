import { router, useLocalSearchParams } from 'expo-router';
import { Actus } from '@/features/news';

export default function ActusRoute() {
  const { tab } = useLocalSearchParams();
  return (
    <Actus
      askedTab={typeof tab === 'string' ? tab : undefined}
      onTabTaken={() => router.setParams({ tab: undefined })}
    />
  );
}
