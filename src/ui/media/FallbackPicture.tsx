import { type ReactNode, useState } from 'react';
import { Picture } from './Picture';
import type { PictureProps } from './Picture.types';

type FallbackPictureProps = Pick<PictureProps, 'fit' | 'style'> & {
  uri: string | null;
  /** Shown over the picture, and never without it. */
  cover?: ReactNode;
  /** Shown when there is no picture, or when it fails to load. */
  children?: ReactNode;
};

export function FallbackPicture({ uri, cover, children, ...look }: FallbackPictureProps) {
  // The address rather than a flag: a recycled cell goes on to show other pictures.
  const [failedUri, setFailedUri] = useState<string | null>(null);
  if (!uri || uri === failedUri) return children;
  return (
    <>
      <Picture {...look} uri={uri} onError={() => setFailedUri(uri)} />
      {cover}
    </>
  );
}
