import { Chip } from '@/ui';

type AdultChipProps = {
  locked: boolean;
  count?: number;
  selected: boolean;
  onOpen: () => void;
  onLocked: () => void;
};

export function AdultChip({ locked, count, selected, onOpen, onLocked }: AdultChipProps) {
  return locked ? (
    <Chip label="Adultes" icon="lock" selected={false} onPress={onLocked} />
  ) : (
    <Chip label="Adultes" count={count} selected={selected} onPress={onOpen} />
  );
}
