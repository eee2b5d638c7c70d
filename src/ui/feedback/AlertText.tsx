import { T, type TProps } from '@/ui/text/T';
import { useLiveRegion } from './useLiveRegion';

/** A failure in words alone, which a screen reader says as soon as it appears. */
export function AlertText({ text, ...look }: Omit<TProps, 'children'> & { text: string }) {
  return (
    <T role="alert" aria-live={useLiveRegion(text, 'assertive')} {...look}>
      {text}
    </T>
  );
}
