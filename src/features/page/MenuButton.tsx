import { useOpenMore } from '@/state';
import { IconButton } from '@/ui';

/** Opens the More sheet. Renders nothing where the shell has none. */
export function MenuButton() {
  const openMore = useOpenMore();
  return openMore && <IconButton icon="user" label="Sources et réglages" onPress={openMore} />;
}
