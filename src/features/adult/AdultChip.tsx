import { useAdultUnlocked } from '@/state';
import { Chip } from '@/ui';

type AdultChipProps = {
  locked: boolean;
  count?: number;
  selected: boolean;
  onOpen: () => void;
  onLocked: () => void;
};

export function AdultChip({ locked, count, selected, onOpen, onLocked }: AdultChipProps) {
  // `locked` was read with the count, and is late by one reload when the lock closes.
  const isUnlocked = useAdultUnlocked();
  return locked || !isUnlocked ? (
    <Chip label="Adultes" icon="lock" selected={false} onPress={onLocked} />
  ) : (
    <Chip label="Adultes" count={count} selected={selected} onPress={onOpen} />
  );
}
