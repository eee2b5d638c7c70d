import { router, useLocalSearchParams } from 'expo-router';
import { Sources } from '@/features/sources';

export default function SourcesRoute() {
  const { add } = useLocalSearchParams();
  return <Sources isAddAsked={add === '1'} onAddAnswered={() => router.setParams({ add: undefined })} />;
}
