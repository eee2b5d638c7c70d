import { Button } from '@/ui/controls/Button';
import { StateBlock } from './StateBlock';

type LoadFailureProps = { title: string; text?: string; onRetry: () => void };

/** Shown in place of a list or a page that could not be loaded. */
export function LoadFailure({ title, text = 'Réessayez dans un instant.', onRetry }: LoadFailureProps) {
  return (
    <StateBlock
      icon="alert"
      title={title}
      text={text}
      actions={<Button label="Réessayer" variant="line" onPress={() => onRetry()} />}
    />
  );
}
