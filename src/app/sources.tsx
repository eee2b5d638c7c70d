/*
 * Shows the sources, and asks to add one only when `add` is "1".
 */
import { Sources } from '@/features/sources';
import { useLinkParams } from '@/state';

export default function SourcesRoute() {
  const { add, onTaken } = useLinkParams('add');
  return <Sources isAddAsked={add === '1'} onAddAnswered={onTaken} />;
}
